import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import Svg, { Path } from 'react-native-svg'

import type { Point } from '@/framework/charts/curve'
import { KnownLang } from '@/framework/constants'
import { getMonthShortI18nName } from '@/framework/dates/dateNames'
import { useSetting } from '@/framework/store/hooks'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { TapArea } from '@/framework/ui/touch/TapArea'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import { CircleDay } from './CircleDay'
import type { RingDay } from './readRing'
import { BAND_WIDTH, calcPos, getDegreeOf, getDotScale, getPointAt, type RingSizes } from './ringGeometry'
import {
  findNearestDot,
  getMonthLabels,
  getRuns,
  getVisibleDots,
  layOutRing,
  type MonthLabel,
  type RingRun,
} from './ringLayout'
import { RingPointer } from './RingPointer'

interface CycleRingProps {
  days: readonly RingDay[]
  sizes: RingSizes
  /** Starts of days. The selected one may lie outside the ring. */
  selectedDay: number
  shownDay: number
  today: number
  onDayPress: (dateTime: number) => void
  /** What stands in the middle. */
  children: ReactNode
}

/** How far to either side of the band a thumb still means a day. */
const TOUCH_SLOP = 12

export function CycleRing({ days, sizes, selectedDay, shownDay, today, onDayPress, children }: CycleRingProps) {
  const theme = useSetting('theme')
  const { outer, inner, radius } = sizes
  const marked = days.map((day) => ({ ...day, selected: day.time === selectedDay }))
  const dots = layOutRing(marked, { sizes, theme, shownDay, today })

  // A dot is smaller than a thumb, so a tap beside it counts for the nearest.
  function onTap(point: Point | undefined) {
    const middle = outer / 2 + TOUCH_SLOP
    if (!point || Math.abs(Math.hypot(point.x - middle, point.y - middle) - radius) > BAND_WIDTH / 2 + TOUCH_SLOP)
      return
    const dot = findNearestDot(dots, getDegreeOf(middle, point))
    if (dot) onDayPress(dot.day.time)
  }

  return (
    <View style={[styles.outer, disc(outer)]}>
      <Runs runs={getRuns(dots, theme)} sizes={sizes} />
      <TapArea role="none" accessible={false} tabIndex={-1} style={styles.taps} onTap={onTap} />
      <View style={[styles.inner, disc(inner)]}>
        {children}
        <RingPointer
          lane={(inner - sizes.centre) / 2}
          degree={dots.find(({ day }) => day.time === shownDay)?.degree ?? 0}
        />
      </View>
      {getVisibleDots(dots, radius).map(({ day, degree, step, size }) => (
        <CircleDay
          key={day.time}
          marking={day}
          theme={theme}
          isToday={day.time === today}
          box={{ ...calcPos(outer / 2, radius, size / 2, degree), width: size, height: size }}
          scale={day.showDetail && !day.selected ? getDotScale(radius, step) : 1}
          onDayPress={onDayPress}
        />
      ))}
      {getMonthLabels(dots).map((label) => (
        <Month key={label.time} {...label} outer={outer} />
      ))}
    </View>
  )
}

/** A wash of their colour behind the days that belong together, so that the cycle reads at a glance. */
function Runs({ runs, sizes: { outer, radius } }: { runs: readonly RingRun[]; sizes: RingSizes }) {
  function trace({ from, to }: RingRun) {
    const [start, end] = [getPointAt(outer / 2, radius, from), getPointAt(outer / 2, radius, to + 0.01)]
    return `M${start.x} ${start.y}A${radius} ${radius} 0 ${to - from > 180 ? 1 : 0} 1 ${end.x} ${end.y}`
  }
  return (
    <Svg aria-hidden width={outer} height={outer} opacity={0.16} style={styles.runs}>
      {runs.map((run) => (
        <Path
          key={run.from}
          d={trace(run)}
          fill="none"
          stroke={run.color}
          strokeWidth={BAND_WIDTH}
          strokeLinecap="round"
        />
      ))}
    </Svg>
  )
}

function Month({ time, degree, outer }: MonthLabel & { outer: number }) {
  const { t, language } = useTrans()
  const month = new Date(time).getMonth()
  return (
    <View aria-hidden style={[styles.month, calcPos(outer / 2, outer / 2 + 10, 10, degree)]}>
      <VeltoText maxFontSizeMultiplier={1.3} style={styles.monthText}>
        {language === KnownLang.en ? getMonthShortI18nName(month, t) : `${month + 1}${t('date.month')}`}
      </VeltoText>
    </View>
  )
}

const disc = (size: number) => ({ width: size, height: size, borderRadius: size / 2 })

const styles = StyleSheet.create({
  outer: { ...BaseStyles.flexColumnCenter, backgroundColor: getColor('Gray-03') },
  inner: { ...BaseStyles.flexColumnCenter, backgroundColor: getColor('White'), pointerEvents: 'box-none' },
  runs: { position: 'absolute', pointerEvents: 'none' },
  taps: { position: 'absolute', inset: -TOUCH_SLOP, cursor: 'auto', outlineWidth: 0 },
  month: { ...BaseStyles.flexColumnCenter, position: 'absolute', width: 20, height: 20, pointerEvents: 'none' },
  monthText: { ...getFont('Font-8B-Black40'), width: 30 },
})
