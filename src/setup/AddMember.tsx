import { useEffect, useRef, useState } from 'react'
import { StyleSheet, type TextInputInstance, View } from 'react-native'

import { RecordMode } from '@/domain/members/RecordMode'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useScreenStands } from '@/framework/navigation/ScreenBody'
import { useService } from '@/framework/store/hooks'
import { getFieldStyle } from '@/framework/ui/text/getFieldStyle'
import { TextField } from '@/framework/ui/text/TextField'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { useAnnouncement } from '@/framework/ui/useAnnouncement'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { type TextKey, useTrans } from '@/texts/AppI18n'

import { BaseStep } from './steps/BaseStep'
import { getSteps } from './steps/stepGroups'

const MAX_NAME_LENGTH = 20

/** The first page of adding a member: the nickname. The pages of the setup follow. */
export function AddMember({ navigation }: ScreenProps<'AddMember'>) {
  const { t } = useTrans()
  const members = useService('MemberService')
  const input = useRef<TextInputInstance>(null)
  const [name, setName] = useState('')
  const [error, setError] = useState<TextKey>()
  useAnnouncement(error && t(error))

  // The keyboard opens once the screen has stopped moving, also when she returns to it.
  const stands = useScreenStands()
  useEffect(() => {
    if (stands) input.current?.focus()
  }, [stands])

  function onChange(typed: string) {
    setName(typed)
    setError(undefined)
  }

  function onNext() {
    const memberName = name.trim()
    if (!memberName) return setError('member.nicknameRequired')
    if (members.getLocalMembers().some((member) => member.name === memberName)) return setError('member.nicknameExists')
    input.current?.blur()
    navigation.navigate('SetupSteps', { isAddMember: true, memberName })
  }

  function onPrev() {
    if (navigation.isFocused()) navigation.goBack()
  }

  return (
    <BaseStep
      title={t('member.enterMemberNickname')}
      subTitle={t('setup.inputNickname')}
      step={0}
      totalSteps={getSteps({ mode: RecordMode.Period }, false).length + 1}
      canPrev
      prevTitle={t('common.back')}
      onPrev={onPrev}
      onNext={onNext}
    >
      <View style={styles.field}>
        <TextField
          ref={input}
          aria-label={t('member.nicknamePlaceholder')}
          placeholder={t('member.nicknamePlaceholder')}
          placeholderTextColor={getColor('Gray-30')}
          value={name}
          maxLength={MAX_NAME_LENGTH}
          autoCorrect={false}
          returnKeyType="done"
          style={[styles.input, error && styles.refused]}
          onChangeText={onChange}
          onSubmitEditing={onNext}
        />
        <VeltoText role="alert" style={styles.error}>
          {error && t(error)}
        </VeltoText>
      </View>
    </BaseStep>
  )
}

const styles = StyleSheet.create({
  field: { flexGrow: 1, maxHeight: 280, justifyContent: 'center', paddingHorizontal: 12 },
  input: {
    ...getFieldStyle(getFont('Font-20B-Black40')),
    height: 52,
    textAlign: 'center',
    borderBottomWidth: 2,
    borderBottomColor: getColor('Blue-30'),
  },
  refused: { borderBottomColor: getColor('Red-40') },
  error: { ...getFont('Font-12B-Red50'), minHeight: 17, marginTop: 10 },
})
