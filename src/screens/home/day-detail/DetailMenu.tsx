/*
 * Shows one day in a drawer that slides in from the right, with a day picker on top, the time line
 * in the middle and the mode buttons below. Day and mode live here as state: the day box and the
 * date dialog change the day, the bar changes the mode, and the time line only receives both. Taps
 * on entries go out through useEntryActions or to the AddEvent page. A host opens and closes the
 * drawer through the ref, and may also steer the day with a prop.
 */
import { useNavigation } from '@react-navigation/native'
import { type Ref, useImperativeHandle, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { EventType } from '@/domain/events/EventType'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import type { Navigation } from '@/framework/navigation/pages'
import { useSelectDateDlg } from '@/framework/ui/dialogs/DialogHooks'
import { DrawerMenu, type DrawerMenuHandle } from '@/framework/ui/drawer/DrawerMenu'
import { HeaderBar, HeaderButton } from '@/framework/ui/header/HeaderBar'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { useCoveredDrawer } from '../useCoveredDrawer'
import { DetailPageMode } from './DetailPageMode'
import { ModeBar } from './ModeBar'
import { TimeLine } from './TimeLine'
import { useEntryActions } from './useEntryActions'

export interface DetailMenuHandle {
  /** Without a day it opens as she left it. */
  show(day?: number): void
  hide(): void
  isVisible(): boolean
}

interface DetailMenuProps {
  ref: Ref<DetailMenuHandle>
  /** The host's selected day, which the drawer follows. */
  dateTime?: number
}

/** The side drawer with everything recorded on one day, where she corrects and deletes it. */
export function DetailMenu({ ref, dateTime }: DetailMenuProps) {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const drawer = useRef<DrawerMenuHandle>(null)
  // Stepping through days in the drawer changes only this state; the host is not told.
  const [day, setDay] = useFollowedDay(dateTime)
  const [mode, setMode] = useState<DetailPageMode>(DetailPageMode.Normal)
  // Deleting and retiming act on the day shown now. The callback is handed on as onPhaseChanged
  // and takes the drawer out of its edit or delete mode.
  const { onDelete, onEditTime, dialogs } = useEntryActions(day, () => setMode(DetailPageMode.Normal))
  const [dateDialog, selectDate] = useSelectDateDlg({ noFuture: true })

  useCoveredDrawer(drawer)

  const hide = () => drawer.current?.hide()
  useImperativeHandle(ref, () => ({
    show(wanted) {
      // A given day also resets the mode, so a drawer that was left in delete mode does not open
      // on another day with its cards ready to delete. Without a day, both day and mode stay as
      // they were.
      if (wanted !== undefined) {
        setDay(wanted)
        setMode(DetailPageMode.Normal)
      }
      drawer.current?.show()
    },
    hide,
    // Before the drawer is mounted the ref is null, which counts as not visible.
    isVisible: () => drawer.current?.isVisible() ?? false,
  }))

  // A tapped card passes its own type; the Add button of the bar passes none.
  const onAddEvent = (eventType?: EventType) => navigation.navigate('AddEvent', { dateTime: day, eventType })
  const onSelectDate = () => selectDate(t('dlg.selectDate'), day, (chosen) => setDay(chosen.getTime()))

  return (
    <>
      <DrawerMenu ref={drawer} label={t('home.detailInfo')} slideFrom="right" style={styles.drawer}>
        <HeaderBar
          title={t('home.detailInfo')}
          right={
            <HeaderButton icon={getBaseIcon('fill', 'indicate-arrow-right')} label={t('a11y.close')} onPress={hide} />
          }
        />
        <DayBox day={day} onChange={setDay} onSelectDate={onSelectDate} />
        <TimeLine day={day} mode={mode} onOpen={onAddEvent} onDelete={onDelete} onEditTime={onEditTime} />
        <ModeBar mode={mode} onChange={setMode} onAdd={() => onAddEvent()} />
      </DrawerMenu>
      {dialogs}
      {dateDialog}
    </>
  )
}

/** The day that she has chosen here, until the host moves to another one. */
function useFollowedDay(hostTime: number | undefined) {
  const [day, setDay] = useState(() => hostTime ?? Date.now())
  // Compared as a date, not in milliseconds, so a host time that changes within the same day does
  // not throw away the day she has stepped to.
  const hostDate = hostTime && DateTimeUtil.getFormatDate(hostTime)
  const [followedDate, setFollowedDate] = useState(hostDate)
  // Setting state while rendering makes React render again at once, before the children see the
  // old day. followedDate has to be set too, or the condition would stay true and loop. Example:
  // the host is on 3 May and she steps back to 1 May; the drawer stays there until the host moves
  // to 4 May, then shows 4 May. If the host's time becomes undefined, the day is kept.
  if (hostDate !== followedDate) {
    setFollowedDate(hostDate)
    if (hostTime) setDay(hostTime)
  }
  return [day, setDay] as const
}

interface DayBoxProps {
  day: number
  onChange: (day: number) => void
  onSelectDate: () => void
}

/**
 * Holds no day itself: the arrows report the day before or after the one given, and the date in
 * the middle asks the parent for its picker.
 */
function DayBox({ day, onChange, onSelectDate }: DayBoxProps) {
  const { t } = useTrans()
  const date = DateTimeUtil.getFormatDate(day, true, true, true, '.')
  return (
    <View style={styles.dayBox}>
      <Touchable
        label={t('a11y.previousDay')}
        style={styles.step}
        onPress={() => onChange(DateTimeUtil.addDays(day, -1))}
      >
        <MyImage source={getBaseIcon('fill', 'triangle-left-gray50')} style={styles.arrow} />
      </Touchable>
      <Touchable style={styles.date} onPress={onSelectDate}>
        <VeltoText style={styles.dateText}>{date}</VeltoText>
      </Touchable>
      <Touchable label={t('a11y.nextDay')} style={styles.step} onPress={() => onChange(DateTimeUtil.addDays(day, 1))}>
        <MyImage source={getBaseIcon('fill', 'triangle-right-gray50')} style={styles.arrow} />
      </Touchable>
    </View>
  )
}

const styles = StyleSheet.create({
  drawer: { backgroundColor: getColor('Gray-08') },
  dayBox: { ...BaseStyles.flexRow, alignSelf: 'center', height: 50 },
  step: { ...BaseStyles.flexRowCenter, width: 40 },
  arrow: { width: 12, height: 12 },
  date: { ...BaseStyles.flexRowCenter, minWidth: 80 },
  dateText: getFont('Font-14B-Black20'),
})
