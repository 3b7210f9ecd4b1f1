/*
 * Three buttons act on one kind of event for one member: edit and delete work on the picked value,
 * add on a time. Edit and add call `onLeave` and then open a value page through navigation, while
 * delete stays here, asks for confirmation and calls the event service. Whether a button works is
 * decided by the handler it gets, since a button without one is drawn disabled.
 */
import { useNavigation } from '@react-navigation/native'
import { StyleSheet, View } from 'react-native'

import { getEventInfo } from '@/domain/events/eventCatalogue'
import { EventType } from '@/domain/events/EventType'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import type { Navigation } from '@/framework/navigation/pages'
import { useRead, useService, useToday } from '@/framework/store/hooks'
import { useConfirmDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { MyImage } from '@/framework/ui/image/MyImage'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getBaseIcon, getCommIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import type { ChartValue } from './readChartDays'

interface ChartButtonsProps {
  memberKey: string
  eventType: EventType
  picked: ChartValue | undefined
  /** Where she has put the cursor, if she has. */
  time: number | undefined
  /** A time on the selected day. */
  dateTime: number
  /** A value page is about to open. */
  onLeave: () => void
}

export function ChartButtons({ memberKey, eventType, picked, time, dateTime, onLeave }: ChartButtonsProps) {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const events = useService('EventService')
  const today = useToday()
  // Without write access none of the three buttons gets a handler.
  const writable = useRead((app) => app.MemberService.isCurMemberWritable())
  const [confirmDialog, confirm] = useConfirmDlg()
  const showFailure = useFailureNotice()

  const event = getEventInfo(eventType)
  // This early return must stay below the hooks, so that their order is the same on each render.
  if (!event) return null
  const page = eventType === EventType.Sleep ? 'AddSleepValue' : 'AddEventValue'

  const onAdd = () => {
    // The tab may have been open for hours.
    const chosen = time ?? DateTimeUtil.mergeTime(dateTime, Date.now())
    // The owner hears of it before the page opens, so it is prepared by the time a new value
    // arrives.
    onLeave()
    // Seconds and milliseconds are dropped, so 14:05:37 is handed over as 14:05:00.
    navigation.navigate(page, { event, dateTime: new Date(chosen).setSeconds(0, 0), useTime: true })
  }

  const onEdit = (value: ChartValue) => {
    onLeave()
    // Unlike a new time, the value's own time is passed unrounded, together with its stored form.
    navigation.navigate(page, { event, dateTime: value.time, useTime: true, vv: value.stored })
  }

  const onDelete = (value: ChartValue) => {
    const message = t('home.confirmDeleteEventRecord', {
      eventName: t(event.nameKey),
      date: DateTimeUtil.getFormatDate(value.time),
      time: DateTimeUtil.getFormatTime(value.time),
    })
    confirm(t('dlg.deleteConfirm'), message, () => {
      // Time and stored value are both passed, as two values may share a minute. A rejected
      // removal ends in the failure notice.
      events.removeEventValue(eventType, value.time, value.stored, memberKey).catch(showFailure)
    })
  }

  // This is undefined without a picked value or without write access, which disables edit and
  // delete together.
  const changeable = writable ? picked : undefined
  // The cursor's time counts when she has placed it, otherwise the selected day's. A day after
  // today leaves the button disabled.
  const canAdd = writable && DateTimeUtil.getTodayTime(time ?? dateTime) <= today
  return (
    <View role="toolbar" style={styles.row}>
      <ChartButton name="edit" onPress={changeable && (() => onEdit(changeable))} />
      <ChartButton name="delete" onPress={changeable && (() => onDelete(changeable))} />
      <ChartButton name="add" onPress={canAdd ? onAdd : undefined} />
      {confirmDialog}
    </View>
  )
}

/** Disabled without `onPress`. */
function ChartButton({ name, onPress }: { name: 'edit' | 'delete' | 'add'; onPress: (() => void) | undefined }) {
  const { t } = useTrans()
  return (
    <Touchable label={t(`a11y.${name}`)} disabled={!onPress} hitSlop={5} style={styles.button} onPress={onPress}>
      <MyImage
        source={onPress ? getBaseIcon('lineal-color', name) : getCommIcon(`${name}-disabled`)}
        style={styles.icon}
      />
    </Touchable>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 10, marginLeft: 30 },
  button: {
    ...BaseStyles.flexRowCenter,
    width: 30,
    height: 30,
    borderRadius: 10,
    backgroundColor: getColor('Gray-15'),
  },
  icon: { width: 16, height: 16 },
})
