import { StyleSheet, View } from 'react-native'

import { useService } from '@/framework/store/hooks'
import { Avatar } from '@/framework/ui/avatar/Avatar'
import { useConfirmDlg } from '@/framework/ui/dialogs/DialogHooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { RoundTick } from '@/framework/ui/tick/RoundTick'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { type TextKey, useTrans } from '@/texts/AppI18n'
import { useOperationFailed } from '@/texts/useOperationFailed'

import type { Friend } from './listFriends'

interface FriendListProps {
  memberKey: string
  friends: readonly Friend[]
  headSize: number
  /**
   * The caption of the friend's right to write, and the title and question before she is removed. The question gets her
   * `name`.
   */
  texts: Record<'right' | 'title' | 'question', TextKey>
  /** The list follows other rows of its card. */
  isContinuation?: boolean
}

/** The friends who follow a member, one row each. The owner can grant the right to write, or end the share. */
export function FriendList({ memberKey, friends, headSize, texts, isContinuation }: FriendListProps) {
  const { t } = useTrans()
  const members = useService('MemberService')
  const onFailure = useOperationFailed()
  const [confirmDialog, confirm] = useConfirmDlg()

  function renderRow({ relation: { recordKey, userId, writable }, face }: Friend, place: number) {
    const name = face.userName ?? ''
    const toggleRight = () =>
      void members.updateMemberWritable(memberKey, recordKey, !writable, userId).catch(onFailure)
    const remove = () => void members.spinUntilDone(members.removeMember(memberKey, recordKey, userId)).catch(onFailure)
    return (
      <View key={userId || recordKey} style={[styles.row, (place > 0 || isContinuation) && styles.ruled]}>
        <Avatar isShared name={name} uri={face.avatarUri?.startsWith('http') ? face.avatarUri : null} size={headSize} />
        <VeltoText numberOfLines={1} style={styles.name}>
          {name}
        </VeltoText>
        <Touchable
          role="checkbox"
          label={`${t(texts.right)}: ${name}`}
          checked={writable}
          onPress={toggleRight}
          style={styles.button}
        >
          <RoundTick ticked={writable} />
          <VeltoText style={styles.caption}>{t(texts.right)}</VeltoText>
        </Touchable>
        <Touchable
          label={`${t('setting.delete')} ${name}`}
          onPress={() => confirm(t(texts.title), t(texts.question, { name }), remove)}
          style={styles.button}
        >
          <MyImage source={getBaseIcon('fill', 'delete-red-circular-white-border')} style={styles.icon} />
          <VeltoText style={styles.caption}>{t('setting.delete')}</VeltoText>
        </Touchable>
      </View>
    )
  }

  return (
    <>
      {friends.map(renderRow)}
      {confirmDialog}
    </>
  )
}

const styles = StyleSheet.create({
  row: { ...BaseStyles.flexRowLeft, minHeight: 64, gap: 10 },
  ruled: { borderTopWidth: 1, borderTopColor: getColor('Gray-15') },
  name: { ...getFont('Font-13B-Black20'), flex: 1, textAlign: 'left' },
  button: { ...BaseStyles.flexColumnCenter, alignSelf: 'stretch', minWidth: 44, gap: 2 },
  icon: { width: 22, height: 22 },
  caption: getFont('Font-10N-Gray55'),
})
