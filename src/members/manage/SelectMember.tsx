import { useLayoutEffect } from 'react'
import { StyleSheet } from 'react-native'

import { useCurrentMemberKey } from '@/engine/members/memberHooks'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useService } from '@/framework/store/hooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { RoundTick } from '@/framework/ui/tick/RoundTick'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { MemberRows } from './MemberRows'

/** A plain choice of the current member. */
export function SelectMember({ navigation }: ScreenProps<'SelectMember'>) {
  const currentKey = useCurrentMemberKey()
  const members = useService('MemberService')
  const showFailure = useFailureNotice()

  useLayoutEffect(() => {
    navigation.setOptions({ headerRight: () => <ManageButton onPress={() => navigation.navigate('ManageMembers')} /> })
  }, [navigation])

  return (
    <MemberRows
      describe={({ recordKey }) => ({
        checked: recordKey === currentKey,
        mark: <RoundTick ticked={recordKey === currentKey} />,
        onPress: () => void members.makeCurrent(recordKey).catch(showFailure),
      })}
    />
  )
}

function ManageButton({ onPress }: { onPress: () => void }) {
  const { t } = useTrans()
  return (
    <Touchable onPress={onPress} style={styles.button}>
      <MyImage source={getBaseIcon('lineal-black', 'config')} style={styles.icon} />
      <VeltoText allowFontScaling={false} style={getFont('Font-10N-Black20')}>
        {t('member.manage')}
      </VeltoText>
    </Touchable>
  )
}

const styles = StyleSheet.create({
  button: { ...BaseStyles.flexColumnCenter, minWidth: 48, height: '100%', marginRight: 4 },
  icon: { width: 18, height: 18 },
})
