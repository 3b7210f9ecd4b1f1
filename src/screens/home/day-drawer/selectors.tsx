/*
 * Draws two small text buttons, one naming the current record mode and one the current member,
 * each opening a popup to switch. Both follow the same path: the label is subscribed through
 * `useRead`, a tap asks for the drawer's height and shows the popup through a ref, and the choice
 * hides the popup before it goes to `MemberService`. A mode change runs through the day's
 * commands, which can refuse the tap beforehand; a member switch goes straight to the service and
 * reports its own failure.
 */
import { useNavigation } from '@react-navigation/native'
import { useRef } from 'react'
import { StyleSheet, type TextStyle } from 'react-native'

import { getRecordMode, type MemberRecordMode, RecordModes } from '@/domain/members/RecordMode'
import type { Navigation } from '@/framework/navigation/pages'
import { useRead, useService } from '@/framework/store/hooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { useHeaderTop } from '@/framework/ui/header/HeaderBar'
import { MyImage } from '@/framework/ui/image/MyImage'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { PopupMenu } from '@/framework/ui/popup/PopupMenu'
import { ToolTips, type ToolTipsHandle } from '@/framework/ui/popup/ToolTips'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable, type TouchableProps } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { getIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import type { DayCommands } from '../day-commands/DayCommands'
import { MemberSelectPop } from './MemberSelectPop'

interface SelectorProps {
  /** Asked at the tap, because the drawer may stand at any height. */
  getPopupBottom: () => number
}

export function ModeSelector({
  getPopupBottom,
  commandsOn,
}: SelectorProps & { commandsOn: (day: number) => DayCommands }) {
  const { t } = useTrans()
  const members = useService('MemberService')
  const popup = useRef<ToolTipsHandle>(null)
  // Subscribes to the stored mode alone, then maps it to its entry, whose `mode` marks the active
  // item and whose `shortNameKey` gives the button text.
  const current = getRecordMode(useRead((app) => app.MemberService.getMemberSetting().recordMode))
  const title = t('home.modeSelection')

  const onSelectMode = () => {
    // Built at each tap, so the day is the one on which she taps and not the one on which the
    // drawer was first drawn.
    const commands = commandsOn(Date.now())
    // Asked before the menu is built, so a refusal opens no popup.
    if (!commands.checkWritable('home.cannotModifyFriendModeMsg')) return
    const items = RecordModes.map(({ mode, mediumNameKey, icon, iconSelected }) => ({
      label: t(mediumNameKey),
      value: mode,
      icon,
      activeIcon: iconSelected,
    }))
    const choose = (mode: MemberRecordMode) => {
      popup.current?.hide()
      // Picking the active mode just closes the menu, and no command runs.
      if (mode === current.mode) return
      // The member comes from the key held by `commands`, so the change goes to the member whose
      // writability was checked at the tap.
      commands.run(() => members.changeRecordMode(members.getMember(commands.memberKey), mode))
    }
    popup.current?.show(
      { left: 10, bottom: getPopupBottom() },
      <PopupMenu title={title} items={items} value={current.mode} onSelect={choose} />,
    )
  }

  const text = t(current.shortNameKey)
  return (
    <>
      <Selector
        label={`${title}: ${text}`}
        text={text}
        font={styles.modeName}
        style={styles.mode}
        onPress={onSelectMode}
      />
      <ToolTips ref={popup} label={title} />
    </>
  )
}

export function MemberSelector({ getPopupBottom }: SelectorProps) {
  const { t } = useTrans()
  const members = useService('MemberService')
  const navigation = useNavigation<Navigation>()
  const showFailure = useFailureNotice()
  const headerTop = useHeaderTop()
  const { screenHeight } = useLayout()
  const popup = useRef<ToolTipsHandle>(null)
  const name = useRead(({ MemberService }) => MemberService.getMemberName(MemberService.getCurMember(), true))
  const title = t('a11y.switchMember')

  const choose = (memberKey: string) => {
    popup.current?.hide()
    // The popup is already hidden by now, so a rejected switch is shown as a notice.
    members.makeCurrent(memberKey).catch(showFailure)
  }

  const addMore = () => {
    popup.current?.hide()
    navigation.push('SettingIndex', { tabKey: 'GeneralSetting' })
  }

  const onSelectMember = () => {
    // Read once, because it both places the popup and limits its height: with a screen of 800, a
    // bottom of 300 and a header top of 50, the list gets at most 450.
    const bottom = getPopupBottom()
    popup.current?.show(
      { bottom },
      <MemberSelectPop
        localMembers={members.getLocalMembers()}
        netMembers={members.getNetMembers()}
        curMemberKey={members.getCurMemberKey()}
        localTitle={t('home.localMembers')}
        netTitle={t('home.networkMembers')}
        addMoreText={t('home.addMoreMember')}
        maxHeight={screenHeight - bottom - headerTop}
        onSelect={choose}
        onAddMore={addMore}
      />,
    )
  }

  return (
    <>
      <Selector
        label={`${title}: ${name}`}
        text={name}
        font={styles.memberName}
        style={styles.member}
        onPress={onSelectMember}
      />
      <ToolTips ref={popup} label={title} />
    </>
  )
}

/**
 * `font` styles the text, while `style`, `label` and `onPress` pass through to the touchable.
 */
function Selector({ text, font, ...props }: TouchableProps & { text: string; font: TextStyle }) {
  return (
    <Touchable hitSlop={5} {...props}>
      <VeltoText numberOfLines={1} maxFontSizeMultiplier={1.3} style={font}>
        {text}
      </VeltoText>
      <MyImage source={getIcon('triangle-down')} style={styles.triangle} />
    </Touchable>
  )
}

/**
 * The row and its text both shrink, so a long name is cut to one line and the triangle keeps its
 * width.
 */
const selector = { ...BaseStyles.flexRowLeft, flexShrink: 1, gap: 4 }

const styles = StyleSheet.create({
  mode: { ...selector, paddingLeft: 20 },
  modeName: { ...getFont('Font-12N-Gray55'), flexShrink: 1 },
  member: { ...selector, paddingHorizontal: 8 },
  memberName: { ...getFont('Font-12B-Black20'), flexShrink: 1 },
  triangle: { width: 8, height: 8 },
})
