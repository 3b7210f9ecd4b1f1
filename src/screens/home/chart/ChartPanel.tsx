/*
 * Brings the year's chart of one event type together: it reads the days, unit and target from the
 * store, derives the layout from them and the panel's height, and builds the cursor on that
 * layout. The same cursor object then serves both the buttons and the chart, so what is picked in
 * one is what the other edits or deletes.
 */
import { StyleSheet, View } from 'react-native'

import { EventType } from '@/domain/events/EventType'
import { useRead } from '@/framework/store/hooks'
import { useTrans } from '@/texts/AppI18n'

import { useHomeLayout } from '../homeLayout'
import type { HomePanelProps } from '../HomePanel'
import { ChartButtons } from './ChartButtons'
import { getLayout } from './chartLayout'
import { EventChart } from './EventChart'
import { getMarkLines } from './markLines'
import { readChartDays } from './readChartDays'
import { useChartCursor } from './useChartCursor'

interface ChartPanelProps extends HomePanelProps {
  eventType: EventType
}

/** The buttons and the space above them. */
const BUTTONS_HEIGHT = 55
/** The space around the chart. A low panel gives most of it to the plot. */
const SPACE = { usual: { above: 30, below: 14 }, low: { above: 8, below: 0 } }
/**
 * Below this height the smaller spacing applies; at exactly 300 the usual one still does.
 */
const LOW_PANEL = 300

/** The last year of one measurement, with a cursor that picks the value to edit and the day of the Home tab. */
export function ChartPanel(props: ChartPanelProps) {
  const memberKey = useRead((app) => app.MemberService.getCurMemberKey())
  // The key mounts a new chart when the member changes, so no cursor state is carried over from
  // one member to another.
  return <MemberChart key={memberKey} memberKey={memberKey} {...props} />
}

function MemberChart({
  memberKey,
  eventType,
  dateTime,
  height,
  onDateChange,
}: ChartPanelProps & { memberKey: string }) {
  const { t } = useTrans()
  const { width } = useHomeLayout()
  const days = useRead((app) => readChartDays(app, eventType))
  const unitKey = useRead((app) => app.EventService.getEventUnitKey(eventType))
  // Only weight has a target; the other event types pass 0.
  const target = useRead((app) =>
    eventType === EventType.Weight ? app.MemberService.getMemberSetting().weightTarget : 0,
  )

  const measure = { eventType, unitKey }
  const markLines = getMarkLines(t, days, measure, target)
  const { above, below } = height < LOW_PANEL ? SPACE.low : SPACE.usual
  // A height of 400 leaves 400 - 55 - 30 - 14 = 301 for the layout. A low panel of 280 leaves 280
  // - 55 - 8 = 217, where the usual spacing would leave 181.
  const layout = getLayout(days, eventType, width, height - BUTTONS_HEIGHT - above - below)
  const cursor = useChartCursor(layout, dateTime, onDateChange)

  return (
    <View style={[styles.panel, { height, gap: above }]}>
      <ChartButtons
        memberKey={memberKey}
        eventType={eventType}
        picked={cursor.picked}
        time={cursor.isPlaced ? cursor.time : undefined}
        dateTime={cursor.time}
        onLeave={cursor.awaitValue}
      />
      <EventChart layout={layout} measure={measure} markLines={markLines} cursor={cursor} />
    </View>
  )
}

const styles = StyleSheet.create({
  panel: { paddingTop: 25 },
})
