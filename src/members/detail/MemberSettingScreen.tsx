import { useState } from 'react'
import { View } from 'react-native'

import { useMember } from '@/engine/members/memberHooks'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useRead } from '@/framework/store/hooks'
import { GroupMenuList } from '@/framework/ui/group-menu/GroupMenuList'
import { HeaderBar } from '@/framework/ui/header/HeaderBar'
import { BaseStyles } from '@/resources/BaseStyles'
import { useTrans } from '@/texts/AppI18n'

import { FriendList } from '../friends/FriendList'
import { listFriends } from '../friends/listFriends'
import { useInvite } from '../invite/useInvite'
import { Portrait } from './Portrait'
import { useMemberEditor } from './useMemberEditor'
import { useMemberGroups } from './useMemberGroups'

const FRIEND_TEXTS = {
  right: 'setting.canRecord',
  title: 'dlg.kindReminder',
  question: 'setting.confirmDeleteFriend',
} as const

/** The settings of one member. Each is saved as it is chosen. */
export function MemberSettingScreen({ navigation, route }: ScreenProps<'MemberSetting'>) {
  const { t } = useTrans()
  const current = useMember()
  const [opened] = useState(route.params?.member ?? current)
  const member = useRead((app) => opened && app.MemberService.findSameMember(opened))
  const memberKey = (member ?? opened)?.recordKey ?? ''
  const friends = useRead((app) => listFriends(app.MemberService, memberKey))
  const editor = useMemberEditor(memberKey)
  const [inviteParts, invite] = useInvite(t('setting.loginToInvite'))

  const groups = useMemberGroups(memberKey, editor, {
    onInvite: () => opened && invite(opened),
    friendList: <FriendList isContinuation headSize={30} texts={FRIEND_TEXTS} {...{ memberKey, friends }} />,
  })

  return (
    <View style={BaseStyles.basePage}>
      <HeaderBar onBack={() => navigation.isFocused() && navigation.goBack()} />
      <GroupMenuList header={<Portrait member={member} />} groups={groups} />
      {editor.dialogs}
      {inviteParts}
    </View>
  )
}
