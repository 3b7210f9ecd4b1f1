import { ScrollView, StyleSheet, View } from 'react-native'

import { ReviewStatus } from '@/domain/account/profile'
import { useRead, useService, useSetting } from '@/framework/store/hooks'
import { useConfirmDlg, usePromptDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { useMountedDialog } from '@/framework/ui/dialogs/useMountedDialog'
import { GroupMenu } from '@/framework/ui/group-menu/GroupMenu'
import type { GroupMenuItem } from '@/framework/ui/group-menu/MenuItem'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { ScrollPriority } from '@/platform/scroll-priority'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { type TextKey, useTrans } from '@/texts/AppI18n'

import { pageStyles } from '../../pageStyles'
import { UserAvatar } from '../UserAvatar'
import { RefreshDialog } from './RefreshDialog'

type Captions = Partial<Record<ReviewStatus, TextKey>>
const AVATAR_CAPTIONS: Captions = { reviewing: 'login.avatarReviewing', rejected: 'login.avatarRejected' }
const NAME_CAPTIONS: Captions = { reviewing: 'login.nicknameReviewing', rejected: 'login.nicknameRejected' }

/** The account screen's second tab: what others see of her, and the id by which support finds her. */
export function UserInfo({ switchLoginPage }: { switchLoginPage: () => void }) {
  const { t } = useTrans()
  const login = useService('LoginService')
  const userUUID = useSetting('userUUID')
  const { name, nameStatus, avatarStatus, isWechat } = useRead(({ LoginService }) => ({
    name: LoginService.getUserName(),
    nameStatus: LoginService.getUserNameStatus(),
    avatarStatus: LoginService.getUserAvatarStatus(),
    isWechat: LoginService.isWechatLogin(),
  }))
  const [refreshDialog, refreshUserInfo] = useMountedDialog(RefreshDialog, {})
  const [question, confirm] = useConfirmDlg()
  const [namePrompt, prompt] = usePromptDlg()
  const showFailure = useFailureNotice()

  const isReviewing = nameStatus === ReviewStatus.Reviewing || avatarStatus === ReviewStatus.Reviewing
  const avatarCaption = isWechat ? AVATAR_CAPTIONS[avatarStatus] : undefined
  const nameCaption = NAME_CAPTIONS[nameStatus]

  const rename = (typed: string) => {
    if (typed.trim() !== name) login.updateUserName(typed.trim()).catch(showFailure)
  }

  const onNickname = () => {
    if (!login.isLogin()) return confirm(t('login.needLogin'), t('login.needLoginToModifyNickname'), switchLoginPage)
    prompt({ title: t('login.setNickname'), placeholder: t('login.inputNickname'), value: name, onOK: rename })
  }

  const rows: GroupMenuItem[] = [
    {
      title: t('login.avatar'),
      leftStyle: styles.label,
      rightStyle: styles.value,
      infoComponent: (
        <>
          {isWechat && !isReviewing && (
            <Touchable hitSlop={12} onPress={() => refreshUserInfo()} style={styles.refresh}>
              <VeltoText style={styles.refreshText}>{t('login.refreshAvatar')}</VeltoText>
            </Touchable>
          )}
          <View style={styles.avatar}>
            <UserAvatar size={avatarCaption ? 20 : 30} />
            {avatarCaption && <VeltoText style={styles.caption}>{t(avatarCaption)}</VeltoText>}
          </View>
        </>
      ),
    },
    {
      title: t('login.nickname'),
      action: isReviewing ? undefined : onNickname,
      leftStyle: styles.label,
      rightStyle: styles.value,
      infoComponent: (
        <View style={styles.value}>
          <VeltoText numberOfLines={1} style={styles.name}>
            {name}
          </VeltoText>
          {nameCaption && <VeltoText style={styles.caption}>{t(nameCaption)}</VeltoText>}
        </View>
      ),
    },
    {
      title: t('login.veltoID'),
      leftStyle: styles.label,
      rightStyle: styles.value,
      infoComponent: <VeltoText style={[styles.caption, styles.value]}>{userUUID}</VeltoText>,
    },
  ]

  return (
    <ScrollPriority>
      <ScrollView style={BaseStyles.basePage} contentContainerStyle={pageStyles.content}>
        <GroupMenu items={rows} style={[pageStyles.card, styles.card]} />
        {refreshDialog}
        {question}
        {namePrompt}
      </ScrollView>
    </ScrollPriority>
  )
}

const styles = StyleSheet.create({
  card: { marginTop: 20 },
  label: { flexShrink: 0 },
  value: { flexShrink: 1 },
  avatar: { alignItems: 'flex-end', gap: 2 },
  refresh: { flexShrink: 1, marginRight: 10 },
  refreshText: { ...getFont('Font-11N-Blue50'), textAlign: 'right' },
  name: { ...getFont('Font-12N-Gray55'), textAlign: 'right' },
  caption: { ...getFont('Font-10N-Gray50'), textAlign: 'right' },
})
