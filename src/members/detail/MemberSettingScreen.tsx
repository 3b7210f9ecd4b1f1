import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { useCurrentMemberKey, useMember, useMemberName } from '@/engine/members/memberHooks'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useRead } from '@/framework/store/hooks'
import { GroupMenuList } from '@/framework/ui/group-menu/GroupMenuList'
import { HeaderBar } from '@/framework/ui/header/HeaderBar'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'

import { MemberHead } from '../MemberHead'
import { useMemberEditor } from './useMemberEditor'
import { useMemberGroups } from './useMemberGroups'

/** The settings of one member. Each is saved as it is chosen. */
export function MemberSettingScreen({ navigation, route }: ScreenProps<'MemberSetting'>) {
  const currentKey = useCurrentMemberKey()
  const [memberKey] = useState(route.params?.member?.recordKey ?? currentKey)
  const editor = useMemberEditor(memberKey)
  const groups = useMemberGroups(memberKey, editor)

  return (
    <View style={BaseStyles.basePage}>
      <HeaderBar onBack={() => navigation.isFocused() && navigation.goBack()} />
      <GroupMenuList header={<Portrait memberKey={memberKey} />} groups={groups} />
      {editor.dialogs}
    </View>
  )
}

function Portrait({ memberKey }: { memberKey: string }) {
  const member = useMember(memberKey)
  const name = useMemberName(member)
  const owner = useRead((app) => app.MemberService.getMemberOwnerName(member))
  return (
    <View style={styles.portrait}>
      <MemberHead member={member} size={60} />
      <VeltoText role="heading" numberOfLines={1} style={styles.name}>
        {name}
      </VeltoText>
      {owner ? <VeltoText numberOfLines={1} style={styles.owner}>{`@${owner}`}</VeltoText> : null}
    </View>
  )
}

const styles = StyleSheet.create({
  portrait: {
    alignItems: 'center',
    paddingBottom: 22,
    paddingHorizontal: LayoutConstants.pageMargin,
    backgroundColor: getColor('White'),
  },
  name: { ...getFont('Font-18B-Black40'), maxWidth: '100%', marginTop: 10 },
  owner: { ...getFont('Font-12N-Gray50'), maxWidth: '100%', marginTop: 2 },
})
