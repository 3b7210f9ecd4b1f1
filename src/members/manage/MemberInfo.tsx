import { View } from 'react-native'

import { Gender } from '@/domain/account/profile'
import { useMemberName } from '@/engine/members/memberHooks'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useRead } from '@/framework/store/hooks'
import { BottomBtn } from '@/framework/ui/buttons/BottomBtn'
import { useListSelectDlg, usePromptDlg } from '@/framework/ui/dialogs/DialogHooks'
import { GroupMenuList, type MenuGroup } from '@/framework/ui/group-menu/GroupMenuList'
import type { GroupMenuItem } from '@/framework/ui/group-menu/MenuItem'
import { HeaderBar } from '@/framework/ui/header/HeaderBar'
import { BaseStyles } from '@/resources/BaseStyles'
import { getBaseIcon, type IconKey } from '@/resources/pictures/IconRegistry'
import { type TextKey, useTrans } from '@/texts/AppI18n'

import { getGenderChoice } from '../detail/genderChoice'
import { Portrait } from '../detail/Portrait'
import { FriendList } from '../friends/FriendList'
import { listFriends } from '../friends/listFriends'
import { useInvite } from '../invite/useInvite'
import { useMemberForm } from './useMemberForm'

const FRIEND_TEXTS = {
  right: 'member.writable',
  title: 'member.attention',
  question: 'member.deleteFriendConfirmSimple',
} as const

/** A member's name, gender and sharing. Opened without a member, it makes a new one. */
export function MemberInfo({ navigation, route }: ScreenProps<'MemberInfo'>) {
  const { t } = useTrans()
  const { member, isNew, edit, save, dialogs } = useMemberForm(route.params?.record)
  const memberKey = member.recordKey
  const name = useMemberName(member, true)
  const { isShared, isWritable, friends } = useRead(({ MemberService: members }) => ({
    isShared: members.isFromNetwork(member),
    isWritable: members.isMemberAuthed(member, true),
    friends: listFriends(members, memberKey),
  }))
  const [promptDialog, prompt] = usePromptDlg()
  const [listDialog, showList] = useListSelectDlg()
  const [inviteParts, invite] = useInvite(t('member.inviteLoginTip'), t('member.attention'))
  const close = () => navigation.isFocused() && navigation.goBack()

  const editName = () =>
    prompt({
      title: t('member.nameOrNicknameTitle'),
      placeholder: t('member.nameOrNicknameInput'),
      value: name,
      onOK: (typed) => edit((held) => ({ ...held, name: typed })),
    })

  const editGender = () =>
    showList<Gender>({
      ...getGenderChoice(t, member.setting.gender),
      onConfirm: (gender) => edit((held) => ({ ...held, setting: { ...held.setting, gender } })),
    })

  function row(icon: IconKey<'lineal-color'>, title: TextKey, rest: Partial<GroupMenuItem>): GroupMenuItem {
    return { icon: getBaseIcon('lineal-color', icon), title: t(title), subTitleLines: 2, ...rest }
  }

  const nameRow = row('text-letter', 'member.nameOrNicknameTitle', {
    info: name,
    action: isShared ? undefined : editName,
  })
  const genderRow = row('member-red', 'member.gender', {
    info: t(member.setting.gender === Gender.Male ? 'member.genderMale' : 'member.genderFemale'),
    action: editGender,
  })
  const stateRow = row('config-frame', 'member.shareStatus', {
    subTitle: t('member.shareStatusSubtitle'),
    info: t(isWritable ? 'member.viewAndWritable' : 'member.viewNotWritable'),
    infoLines: 3,
  })
  const inviteRow = row('share', 'member.inviteCode', {
    subTitle: t('member.inviteCodeDesc'),
    action: () => invite(member),
  })

  const groups: MenuGroup[] = [{ key: 'basic', items: [nameRow, !isShared && genderRow] }]
  if (isShared) groups.push({ key: 'state', items: [stateRow] })
  else if (!isNew) groups.push({ key: 'invite', title: t('member.inviteFriends'), items: [inviteRow] })
  if (friends.length > 0) {
    const footer = <FriendList headSize={40} texts={FRIEND_TEXTS} {...{ memberKey, friends }} />
    groups.push({ key: 'friends', title: t('member.addedFriends'), items: [], footer })
  }

  return (
    <View style={BaseStyles.basePage}>
      <HeaderBar onBack={close} />
      <GroupMenuList header={<Portrait member={member} />} groups={groups} />
      {isNew && <BottomBtn onPress={() => save()} />}
      {dialogs}
      {promptDialog}
      {listDialog}
      {inviteParts}
    </View>
  )
}
