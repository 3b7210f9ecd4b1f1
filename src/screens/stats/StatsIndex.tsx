/*
 * Lays out one screen from three values of StatService: topType, item and hasPeriods. topType
 * chooses between the calendar with its year box and the view of a single item, for which
 * ItemPanel then picks the chart. The controls receive these values as props and get no callback
 * for a new choice, so a change comes back through the store read. HomeMenu and DetailMenu are
 * opened and closed through refs and need no state here.
 */
import { useNavigation } from '@react-navigation/native'
import { useRef } from 'react'
import { StyleSheet, View } from 'react-native'

import { EventType } from '@/domain/events/EventType'
import { isMeasured } from '@/domain/events/eventUnits'
import { StatTopType } from '@/domain/StatFilter'
import { useIsMemberWritable } from '@/engine/members/memberHooks'
import type { Navigation } from '@/framework/navigation/pages'
import { useRead } from '@/framework/store/hooks'
import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { BaseStyles } from '@/resources/BaseStyles'
import { DetailMenu, type DetailMenuHandle, HeaderStrip, HomeMenu, type HomeMenuHandle } from '@/screens/home'
import { useTrans } from '@/texts/AppI18n'

import { ChartKindSwitch } from './controls/ChartKindSwitch'
import { MonthBox, YearBox } from './controls/DateBoxes'
import { GroupMenu } from './controls/GroupMenu'
import { ItemStrip } from './controls/ItemStrip'
import { MemberMenu } from './controls/MemberMenu'
import { ViewSwitch } from './controls/ViewSwitch'
import { CycleChartPanel } from './cycles/CycleChartPanel'
import { YearEvents } from './heat-map/YearEvents'
import { BloodChart } from './measurements/BloodChart'
import { SleepChart } from './measurements/SleepChart'
import { ValueChart } from './measurements/ValueChart'
import { useIsNarrow } from './statHooks'
import type { StatItem } from './StatService'
import { CalendarPanel } from './year-calendar/CalendarPanel'

/** The Stats tab. All that she chooses here is kept in the setting "statFilter", and the panels follow it. */
export function StatsIndex() {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const isWritable = useIsMemberWritable()
  const [notice, showNotice] = useInfoDlg()
  // One read gives all three, so the header, the strip, the panel and the group menu agree with
  // each other in every render.
  const { topType, item, hasPeriods } = useRead(({ StatService: stats }) => ({
    topType: stats.getEffectiveTopType(),
    item: stats.getEventType(),
    hasPeriods: stats.isPeriodStatisticsAvailable(),
  }))
  const isNarrow = useIsNarrow()
  // Both refs are null until the menus have mounted, hence the optional calls below.
  const homeMenu = useRef<HomeMenuHandle>(null)
  const detailMenu = useRef<DetailMenuHandle>(null)
  const isCalendar = topType === StatTopType.Calendar

  // Shared by ItemStrip and GroupMenu. Without write access it navigates nowhere and explains why
  // in a dialog, which is the `notice` element at the end of the view.
  function openItemSettings() {
    if (isWritable) navigation.navigate('EditEvents')
    else showNotice(t('dlg.kindReminder'), t('stat.notWritableTip'))
  }

  // The home menu is hidden first, so that the two menus do not stand open together.
  function openDay(dateTime: number) {
    homeMenu.current?.hide()
    detailMenu.current?.show(dateTime)
  }

  return (
    <View style={styles.screen}>
      <HeaderStrip onMenu={() => homeMenu.current?.show()}>
        <ViewSwitch topType={topType} hasPeriods={hasPeriods} />
      </HeaderStrip>
      <View style={[styles.controls, isNarrow && styles.narrowControls]}>
        <MemberMenu />
        {isCalendar ? <YearBox /> : item === EventType.DrinkWater ? <MonthBox /> : <ChartKindSwitch item={item} />}
      </View>
      {!isCalendar && <ItemStrip item={item} hasPeriods={hasPeriods} onSettings={openItemSettings} />}
      {isCalendar ? <CalendarPanel /> : <ItemPanel item={item} onSelectDate={openDay} />}
      <GroupMenu {...{ topType, item, hasPeriods }} onSettings={openItemSettings} />
      <HomeMenu ref={homeMenu} />
      <DetailMenu ref={detailMenu} />
      {notice}
    </View>
  )
}

/**
 * The order of the tests matters. 'period' goes first because it is not an EventType, which leaves
 * a plain event type for the rest. Sleep and blood pressure come before isMeasured, so they keep
 * their own charts whatever it answers.
 */
function ItemPanel({ item, onSelectDate }: { item: StatItem; onSelectDate: (dateTime: number) => void }) {
  if (item === 'period') return <CycleChartPanel />
  if (item === EventType.Sleep) return <SleepChart />
  if (item === EventType.BloodPressure) return <BloodChart />
  if (isMeasured(item)) return <ValueChart eventType={item} />
  // Whatever is left gets the heat map, the one panel here from which a day can be opened.
  return <YearEvents eventType={item} onSelectDate={onSelectDate} />
}

/**
 * The narrow style comes later in the array and wins: 6 less gap, 6 less on the left and 4 less on
 * the right give the two controls 16 points more.
 */
const styles = StyleSheet.create({
  screen: { flex: 1 },
  controls: { ...BaseStyles.flexRowLeft, height: 60, paddingBottom: 8, gap: 14, marginLeft: 20, marginRight: 128 },
  narrowControls: { gap: 8, marginLeft: 14, marginRight: 124 },
})
