/*
 * Draws the side menu of common settings and lends its host a handle to show, hide and query it.
 * The outer component owns the drawer and the sharing part beside it, and hands the rows plain
 * callbacks that reach both through refs. The rows read the member, the lock and the two choices
 * from the store, build the cards as arrays of items and draw one group for each array. A press
 * then navigates, opens a dialog or calls back to the sharing part.
 */
import { useNavigation } from '@react-navigation/native'
import { type Ref, useImperativeHandle, useRef, useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { getRecordMode, RecordMode } from '@/domain/members/RecordMode'
import type { Navigation } from '@/framework/navigation/pages'
import { useRead } from '@/framework/store/hooks'
import { useInfoDlg, useListSelectDlg } from '@/framework/ui/dialogs/DialogHooks'
import { DrawerMenu, type DrawerMenuHandle } from '@/framework/ui/drawer/DrawerMenu'
import { GroupMenu } from '@/framework/ui/group-menu/GroupMenu'
import type { GroupMenuItem } from '@/framework/ui/group-menu/MenuItem'
import { useHeaderTop } from '@/framework/ui/header/HeaderBar'
import { MyImage } from '@/framework/ui/image/MyImage'
import { bottomPadding } from '@/framework/ui/layout/bottomPadding'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { ScrollPriority } from '@/platform/scroll-priority'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon, type IconKey } from '@/resources/pictures/IconRegistry'
import { useLanguageChoice, useWeekStartChoice } from '@/settings/choices'
import { useTrans } from '@/texts/AppI18n'

import { useCoveredDrawer } from '../useCoveredDrawer'
import { MenuSharing, type MenuSharingHandle } from './MenuSharing'

/**
 * `show` is replaced, not inherited, because opening must also mount the sharing part.
 */
export interface HomeMenuHandle extends Omit<DrawerMenuHandle, 'show'> {
  show(): void
}

/** The left drawer of the Home and Stats tabs, with the settings that she changes most. */
export function HomeMenu({ ref }: { ref: Ref<HomeMenuHandle> }) {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const drawer = useRef<DrawerMenuHandle>(null)
  const sharing = useRef<MenuSharingHandle>(null)
  // Set at the first opening and never reset. The sharing part is thus not mounted before it can
  // be needed, and it stays mounted when the drawer hides, so an invitation under way is not cut
  // off.
  const [wasOpened, setOpened] = useState(false)
  const paddingTop = useHeaderTop()
  const hide = () => drawer.current?.hide()

  // Hides and shows through the drawer's own ref, past the `show` below. That is enough, because
  // it reopens only a drawer that was already open.
  useCoveredDrawer(drawer)
  useImperativeHandle(ref, () => ({
    show() {
      setOpened(true)
      drawer.current?.show()
    },
    hide,
    // Before the drawer has mounted its ref is null, and that counts as not visible.
    isVisible: () => drawer.current?.isVisible() ?? false,
  }))

  return (
    <>
      <DrawerMenu ref={drawer} label={t('home.commonSettings')} style={styles.drawer}>
        <View style={[styles.header, { paddingTop, height: paddingTop + LayoutConstants.navBarHeight }]}>
          <Touchable label={t('a11y.close')} hitSlop={14} onPress={hide}>
            <MyImage source={getBaseIcon('fill', 'indicate-arrow-left')} style={styles.arrow} />
          </Touchable>
          <VeltoText role="heading" allowFontScaling={false} style={getFont('Font-18B-Black40')}>
            {t('home.commonSettings')}
          </VeltoText>
          <View style={styles.arrow} />
        </View>
        <Rows
          navigation={navigation}
          closeDrawer={hide}
          invite={() => sharing.current?.invite()}
          join={() => sharing.current?.join()}
        />
      </DrawerMenu>
      {wasOpened && <MenuSharing ref={sharing} />}
    </>
  )
}

/**
 * The rows take `invite` and `join` as props of the same shape as the sharing handle. The parent
 * looks the ref up at the press, not at render, since it is still null when the rows are first
 * drawn.
 */
interface RowsProps extends MenuSharingHandle {
  navigation: Navigation
  closeDrawer: () => void
}

function Rows({ navigation, closeDrawer, invite, join }: RowsProps) {
  const { t } = useTrans()
  const { isNarrowScreen, insets } = useLayout()
  const [listDialog, showList] = useListSelectDlg()
  const [infoDialog, inform] = useInfoDlg()
  // This choice and the next share one list dialog, whose element has to be rendered below for
  // either to appear. What they return is spread into their rows as item fields.
  const language = useLanguageChoice(showList)
  const weekStart = useWeekStartChoice(showList, 'home')
  const hasLock = useRead((app) => app.LockService.getLock().on)
  // `name` is shortened once here, so the invitation's subtitle and the record target row show the
  // same text.
  const member = useRead(({ MemberService: members }) => ({
    name: shorten(members.getMemberName(members.getCurMember(), true)),
    mode: members.getMemberSetting().recordMode,
    isShared: members.isCurMemberNetwork(),
  }))

  // For a shared member the mode cannot be changed here, so a notice appears in place of the
  // settings screen.
  function onRecordMode() {
    if (member.isShared) inform(t('dlg.kindReminder'), t('home.cannotModifyFriendModeMsg'))
    else navigation.navigate('RecordModeSetting')
  }

  const inviteRow = row('share', t('home.shareDataWithFriend'), {
    subTitle: t('home.inviteFriendJoinRecord', { curName: member.name }),
    action: invite,
  })
  const joinRow = row('member-blue', t('home.enterInviteCode'), { action: join })

  // Hides the drawer itself before it navigates. The other navigating rows leave that to
  // `useCoveredDrawer`, which reopens a drawer that was visible when the screen lost focus.
  function onDataImport() {
    closeDrawer()
    navigation.navigate('ImagePeriodImport')
  }

  // Written out instead of built with `row`, which takes its icons from the `lineal-color` set
  // alone.
  const dataImport = { icon: getBaseIcon('lineal-black', 'import'), title: t('ai.dataImport'), action: onDataImport }

  // Each inner array becomes one card, in this order. The first four always have an item, and the
  // last keeps its settings row when the import row is left out, so no card is empty. As their
  // number and order are fixed, the index serves as the key.
  const groups: GroupMenuItem[][] = [
    [row('text-letter', t('setting.setLanguage'), language)],
    [
      row('color-and-image', t('home.themeSetting'), { action: () => navigation.navigate('ThemeSetting') }),
      row('calendar-7-days', t('home.weekStart'), weekStart),
      row('password-lock', t('home.passwordLock'), {
        info: t(hasLock ? 'home.set' : 'home.unset'),
        action: () => navigation.navigate('PasswordSetting'),
      }),
    ],
    [
      row('personal-info-collection', t('home.selectCurrentRecordTarget'), {
        subTitle: t('home.multiRecordDesc'),
        info: member.name,
        infoLines: 3,
        action: () => navigation.navigate('SettingIndex', { tabKey: 'GeneralSetting' }),
      }),
      row('text-letter', t('home.currentMode'), {
        info: t(getRecordMode(member.mode).shortNameKey),
        action: onRecordMode,
      }),
    ],
    member.isShared ? [joinRow] : [inviteRow, joinRow],
    [
      ...(getRecordMode(member.mode).mode === RecordMode.Period ? [dataImport] : []),
      row('frame-more', t('home.moreSettings'), { action: () => navigation.navigate('SettingIndex') }),
    ],
  ]

  // The bottom margin is at least 10: a padding of 0 gives 10, one of 34 stays 34. The dialogs'
  // elements stand here too, for without them `showList` and `inform` would have nothing to show.
  return (
    <ScrollPriority>
      <ScrollView
        showsVerticalScrollIndicator={false}
        style={{ marginBottom: Math.max(10, bottomPadding(insets)) }}
        contentContainerStyle={[styles.groups, isNarrowScreen && styles.tightGroups]}
      >
        {groups.map((items, index) => (
          <GroupMenu
            key={index}
            items={items}
            hideRightArrow
            style={[styles.card, isNarrowScreen && styles.tightCard]}
          />
        ))}
        {listDialog}
        {infoDialog}
      </ScrollView>
    </ScrollPriority>
  )
}

/**
 * `rest` is spread last, so a caller can override the two-line defaults as well as add fields.
 */
function row(icon: IconKey<'lineal-color'>, title: string, rest: Partial<GroupMenuItem>): GroupMenuItem {
  return { icon: getBaseIcon('lineal-color', icon), title, titleLines: 2, subTitleLines: 2, ...rest }
}

/** Counts whole characters, so that an emoji is not cut in two. */
function shorten(name: string): string {
  // A name of 15 characters stays whole, while one of 16 becomes its first 12 and three dots, 15
  // in all. The result is therefore never longer than 15.
  const characters = Array.from(name)
  return characters.length > 15 ? `${characters.slice(0, 12).join('')}...` : name
}

/**
 * The tight variants hold only what differs on a narrow screen. They must come after the base
 * style in the style arrays to win.
 */
const styles = StyleSheet.create({
  drawer: { backgroundColor: getColor('Gray-08') },
  header: {
    ...BaseStyles.flexRowAdjust,
    paddingHorizontal: LayoutConstants.navBarMargin,
    backgroundColor: getColor('White'),
  },
  arrow: { width: 18, height: 18 },
  groups: { paddingTop: 5, paddingBottom: 50, paddingHorizontal: 20 },
  tightGroups: { paddingHorizontal: 12 },
  card: { marginTop: 15, paddingHorizontal: 16 },
  tightCard: { paddingHorizontal: 11 },
})
