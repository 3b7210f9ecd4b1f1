/*
 * Offers the readable members in a drop-down menu and shows the name of the one whose statistics
 * are on screen. The shown key is read from StatService, whereas a choice goes to MemberService.
 * The footer leads to the settings instead of choosing a member.
 */
import { useNavigation } from '@react-navigation/native'
import { useRef } from 'react'
import { StyleSheet } from 'react-native'

import type { Navigation } from '@/framework/navigation/pages'
import { useRead, useService } from '@/framework/store/hooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { DropDownMenu, type DropDownMenuHandle } from '@/framework/ui/popup/DropDownMenu'
import { useTrans } from '@/texts/AppI18n'

import { useIsNarrow } from '../statHooks'
import { ChoiceList } from './ChoiceList'

/** Whose statistics are shown. Her choice is the current member of the whole application. */
export function MemberMenu() {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const memberService = useService('MemberService')
  const showFailure = useFailureNotice()
  const isNarrow = useIsNarrow()
  // The list sits inside the drop-down menu and closes it through this handle.
  const menu = useRef<DropDownMenuHandle>(null)
  const shownKey = useRead((app) => app.StatService.getMemberKey())
  const items = useRead(({ MemberService: members }) =>
    members
      .getReadableMembers()
      .map((member) => ({ key: member.recordKey, title: members.getMemberName(member, true) })),
  )

  // The title is looked up among the readable members and stays blank if the shown key is not one
  // of them. A choice is not awaited: the menu closes after its usual delay, and a failure of
  // makeCurrent appears as a notice.
  return (
    <DropDownMenu
      ref={menu}
      text={items.find(({ key }) => key === shownKey)?.title ?? ''}
      textStyle={isNarrow && styles.narrow}
      style={styles.button}
    >
      <ChoiceList
        onClose={() => menu.current?.hide()}
        items={items}
        selectedKey={shownKey}
        onSelect={(key) => void memberService.makeCurrent(key).catch(showFailure)}
        footer={{
          text: t('stat.addMoreMembers'),
          onPress: () => navigation.navigate('SettingIndex', { tabKey: 'GeneralSetting' }),
        }}
      />
    </DropDownMenu>
  )
}

const styles = StyleSheet.create({
  button: { flexShrink: 1 },
  narrow: { fontSize: 14 },
})
