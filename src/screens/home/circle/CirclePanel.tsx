import { useState } from 'react'
import { View } from 'react-native'

import { RecordMode } from '@/domain/members/RecordMode'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { useModuleManager, useRead, useToday } from '@/framework/store/hooks'
import { useLayout } from '@/framework/ui/layout/useLayout'

import { useHomeLayout } from '../homeLayout'
import type { HomePanelProps } from '../HomePanel'
import { useShownDay } from '../useShownDay'
import { CycleRing } from './CycleRing'
import { CycleSwitch } from './CycleSwitch'
import { getShownDay, type PeriodOffset, readRing } from './readRing'
import { RingCentre } from './RingCentre'
import { getRingSizes } from './ringGeometry'

/** Between the ring and the legend, for the name of a month. */
const LABEL_ROOM = 13

/** One cycle of the current member as a ring of days; in the health mode, one month. */
export function CirclePanel({ dateTime, height, onDateChange }: HomePanelProps) {
  const { services } = useModuleManager()
  const { width } = useHomeLayout()
  const today = useToday()
  const [offset, setOffset] = useState<PeriodOffset>(0)
  const ring = useRead((app) => readRing(app, offset))

  const sizes = getRingSizes(width, height, useLayout().isLongScreen)
  const selectedDay = DateTimeUtil.getTodayTime(dateTime)
  const shownDay = getShownDay(ring.days, selectedDay, today)

  // Another person, another mode or a new record gives the ring other days, and the selected one may not be among them.
  useShownDay(shownDay, `${ring.days[0]?.time} ${ring.days.length}`, onDateChange)

  const byMonth = ring.recordMode === RecordMode.Health
  // Below the switch, whose captions for months can take two lines. In the health mode no month is named under the ring.
  const [switchHeight, labelRoom] = byMonth ? [70, 0] : [50, LABEL_ROOM]
  const spare = height - sizes.outer
  const paddingTop = Math.min((switchHeight + spare) / 2, spare - labelRoom)

  function onSwitch(chosen: PeriodOffset) {
    setOffset(chosen)
    onDateChange(getShownDay(readRing(services, chosen).days, selectedDay, today))
  }

  return (
    <View style={{ height, paddingTop, alignItems: 'center' }}>
      <CycleRing days={ring.days} {...{ sizes, selectedDay, shownDay, today }} onDayPress={onDateChange}>
        <RingCentre ring={ring} day={shownDay} size={sizes.centre} />
      </CycleRing>
      <CycleSwitch offset={offset} byMonth={byMonth} onSwitch={onSwitch} />
    </View>
  )
}
