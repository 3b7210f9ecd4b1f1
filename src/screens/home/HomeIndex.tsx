/*
 * Composes the Home screen around one selection, the tab and the day, which useHomeSelection
 * holds. Both flow down as props to the panel, the drawer and the menus, and the panel reports a
 * newly picked day back through selectDay. The two menus and the sync tip are driven through refs
 * instead, so showing or hiding them needs no state here. Heights come from useHomeLayout and are
 * handed on as numbers.
 */
import { useNavigation } from '@react-navigation/native'
import { type ComponentType, useRef } from 'react'
import { StyleSheet, View } from 'react-native'

import { PrivacyNotice } from '@/account'
import { EventType } from '@/domain/events/EventType'
import type { HomeTabKey } from '@/domain/home/homeTabs'
import type { Navigation } from '@/framework/navigation/pages'
import { useRead, useSetting } from '@/framework/store/hooks'
import type { TabScreenProps } from '@/framework/ui/tab-bar/TabEntry'
import { clipped } from '@/platform/visibility'
import { getColor } from '@/resources/colors'
import { BackupReminder, BackupTips, RecoveryNotice, SyncTip, type SyncTipHandle } from '@/sync'
import { AppUpdateChecker } from '@/updates'

import { CalendarPanel } from './calendar/CalendarPanel'
import { ChartPanel } from './chart/ChartPanel'
import { CirclePanel } from './circle/CirclePanel'
import { DetailMenu, type DetailMenuHandle } from './day-detail/DetailMenu'
import { EventPanel } from './day-drawer/EventPanel'
import { HomeHeader, useSyncIconPlace } from './header/HomeHeader'
import { HomeStatus } from './header/HomeStatus'
import { LEGEND_HEIGHT, LEGEND_MARGIN, useHomeLayout } from './homeLayout'
import type { HomePanelProps } from './HomePanel'
import { DayIndicator } from './legend/DayIndicator'
import { HomeMenu, type HomeMenuHandle } from './menu/HomeMenu'
import { TODAY_BUTTON_SIZE, TodayButton } from './TodayButton'
import { useHomeSelection } from './useHomeSelection'

/**
 * The record type makes the compiler demand a panel for every HomeTabKey. The chart wrappers live
 * at module level so that each keeps one identity; built during a render, they would be new
 * component types each time, and React would remount the chart and drop its state.
 */
const PANELS: Record<HomeTabKey, ComponentType<HomePanelProps>> = {
  calendar: CalendarPanel,
  circle: CirclePanel,
  weight: (props) => <ChartPanel {...props} eventType={EventType.Weight} />,
  temp: (props) => <ChartPanel {...props} eventType={EventType.Temper} />,
  height: (props) => <ChartPanel {...props} eventType={EventType.Height} />,
  sleep: (props) => <ChartPanel {...props} eventType={EventType.Sleep} />,
}

/** The Home tab: where she is in her cycle, and what happened on the day she selects. */
export function HomeIndex({ selected }: TabScreenProps) {
  const navigation = useNavigation<Navigation>()
  const { tabs, tabKey, selectTab, dateTime, selectDay, isToday } = useHomeSelection()
  const { headerHeight, contentHeight, drawerHeight, pillTop, isLow } = useHomeLayout()
  const theme = useSetting('theme')
  // Not in health mode means the legend needs room. This decides only the height of the panel;
  // DayIndicator is rendered either way.
  const hasLegend = useRead((app) => !app.MemberService.isCurMemberHealthMode())
  const menu = useRef<HomeMenuHandle>(null)
  const detailMenu = useRef<DetailMenuHandle>(null)
  const syncTip = useRef<SyncTipHandle>(null)

  const Panel = PANELS[tabKey]
  // The panel gets what the legend leaves. The margin is always taken off, the legend's own height
  // only when there is a legend.
  const panelHeight = contentHeight - LEGEND_MARGIN - (hasLegend ? LEGEND_HEIGHT : 0)

  // The menu is hidden before the detail menu is shown, so the two are not open together. The refs
  // are null until the handles are mounted, hence the optional calls.
  const onEventDetail = (day: number) => {
    menu.current?.hide()
    detailMenu.current?.show(day)
  }

  /** Hears of every touch on the screen, and leaves it to whatever was touched. */
  const onDismissSyncTip = () => {
    // Returning false from the capture handler declines the responder role, so the touch goes on
    // to the child. With true, this view would take each touch and nothing below it could be
    // pressed.
    syncTip.current?.onDismiss()
    return false
  }

  // Where siblings overlap, the later one is painted on top, so their order matters.
  // useSyncIconPlace is a hook called inside the JSX, so the SyncTip element must not become
  // conditional.
  return (
    <View style={styles.screen} onStartShouldSetResponderCapture={onDismissSyncTip}>
      <HomeHeader tabs={tabs} tabKey={tabKey} onSelectTab={selectTab} onMenu={() => menu.current?.show()} />
      <View style={{ height: contentHeight }}>
        <View style={{ height: panelHeight }}>
          <Panel key={tabKey} dateTime={dateTime} height={panelHeight} onDateChange={selectDay} />
        </View>
        <DayIndicator
          theme={theme}
          sideRoom={TODAY_BUTTON_SIZE}
          onPress={() => navigation.navigate('ThemeSetting', { initKey: 'content' })}
        />
        <TodayButton visible={!isToday} onPress={() => selectDay(Date.now())} />
      </View>
      <HomeStatus tabKey={tabKey} />
      <BackupTips top={pillTop} staysFolded={isLow} contentTop={headerHeight} contentHeight={contentHeight} />
      <EventPanel dateTime={dateTime} height={drawerHeight} onEventDetail={onEventDetail} />
      <SyncTip ref={syncTip} isOnHome={selected} icon={useSyncIconPlace(tabs.length)} />
      <BackupReminder />
      <RecoveryNotice />
      <HomeMenu ref={menu} />
      <DetailMenu ref={detailMenu} dateTime={dateTime} />
      <PrivacyNotice />
      <AppUpdateChecker />
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { ...clipped, flex: 1, backgroundColor: getColor('White') },
})
