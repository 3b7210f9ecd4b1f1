import { useState } from 'react'
import { View } from 'react-native'

import { RecordMode } from '@/domain/members/RecordMode'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { useModuleManager, useRead, useToday } from '@/framework/store/hooks'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { BaseStyles } from '@/resources/BaseStyles'

import { useHomeLayout } from '../homeLayout'
import type { HomePanelProps } from '../HomePanel'
import { CycleRing } from './CycleRing'
import { CycleSwitch } from './CycleSwitch'
import { getShownDay, type PeriodOffset, readRing } from './readRing'
import { RingCentre } from './RingCentre'
import { getRingSizes } from './ringGeometry'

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

  const byMonth = ring.recordMode === RecordMode.Health
  // The switch's captions for months can take two lines, which the ring's month label must stay below.
  const paddingTop = Math.min(byMonth ? 70 : 50, height - sizes.outer)

  function onSwitch(chosen: PeriodOffset) {
    setOffset(chosen)
    onDateChange(getShownDay(readRing(services, chosen).days, selectedDay, today))
  }

  return (
    <View style={[BaseStyles.flexColumnCenter, { height, paddingTop }]}>
      <CycleRing days={ring.days} {...{ sizes, selectedDay, shownDay, today }} onDayPress={onDateChange}>
        <RingCentre ring={ring} day={shownDay} size={sizes.centre} />
      </CycleRing>
      <CycleSwitch offset={offset} byMonth={byMonth} onSwitch={onSwitch} />
    </View>
  )
}
