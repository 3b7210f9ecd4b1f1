import { StyleSheet, View } from 'react-native'

import { getValueAxis } from '@/framework/charts/valueAxis'
import { useSetting, useToday } from '@/framework/store/hooks'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import { ChartFrame } from '../chart/ChartFrame'
import { type ChartSize, getLayout, scaleY } from '../chart/ChartLayout'
import { DataBar } from '../chart/DataBar'
import type { ChartMarkLine } from '../chart/MarkLines'
import type { ChartRecord } from '../ChartRecord'
import { CYCLE_STEP_COUNT } from './phaseChartRecords'

const BADGE_HEIGHT = 13
/** Of a label with "Current" above it. */
const TWO_LINES = 30

interface CycleChartProps {
  size: ChartSize
  records: readonly ChartRecord[]
  maxValue: number
  markLines: readonly ChartMarkLine[]
  dayWidth?: number
}

/** A bar for each cycle, with its bleeding days inside it and its punctuality above it. */
export function CycleChart({ size, records, maxValue, markLines, dayWidth }: CycleChartProps) {
  const { t } = useTrans()
  const today = useToday()
  const showPeriodOnTime = useSetting('showPeriodOnTime')
  const axis = getValueAxis([], { maxValue, stepCount: CYCLE_STEP_COUNT })
  const layout = getLayout(records, axis, { ...size, today, dayWidth })
  const firstCycle = records.findIndex(({ recordType }) => recordType === 'period')

  function getBadge(index: number) {
    const { preDays, hidePeriodOnTime, recordType } = records[index] ?? {}
    if (!showPeriodOnTime || hidePeriodOnTime || recordType !== 'period') return undefined
    if (index === firstCycle) return { text: t('stat.first'), isOnTime: false }
    if (!preDays) return { text: t('stat.onTime'), isOnTime: true }
    // The Chinese word for days does not fit into a column.
    const text = t(preDays > 0 ? 'stat.early' : 'stat.late', { count: Math.abs(preDays) }).replace(/天$/, '')
    return { text, isOnTime: false }
  }

  function describe(index: number) {
    const { values, spanLabel = '', isCurrent } = records[index] ?? {}
    const [cycle] = values ?? []
    if (!cycle) return spanLabel
    const words = [
      isCurrent && t('stat.current'),
      `${t('stat.cycleLabel')} ${t('stat.periodDays', { count: cycle.value })}`,
      `${t('stat.periodLabel')} ${t('stat.periodDays', { count: cycle.value2 ?? 0 })}`,
      getBadge(index)?.text,
    ]
    return words.filter(Boolean).join(', ')
  }

  function renderCycle(index: number) {
    const { values, isCurrent } = records[index] ?? {}
    const [cycle] = values ?? []
    if (!cycle) return null
    const badge = getBadge(index)
    const isCrowded = badge && scaleY(layout, cycle.value) - TWO_LINES < BADGE_HEIGHT
    return (
      <>
        <DataBar
          layout={layout}
          value={cycle.value}
          valueStr={`${cycle.value}`}
          innerValue={cycle.value2 ?? 0}
          caption={isCurrent && !isCrowded ? t('stat.current') : undefined}
          color={isCurrent ? getColor('White') : undefined}
        />
        {badge && <Badge {...badge} />}
      </>
    )
  }

  return (
    <ChartFrame days={records} layout={layout} markLines={markLines} describe={describe} renderMarks={renderCycle} />
  )
}

function Badge({ text, isOnTime }: { text: string; isOnTime: boolean }) {
  return (
    <View style={styles.badgePlace}>
      <VeltoText allowFontScaling={false} style={[styles.badge, isOnTime && styles.onTime]}>
        {text}
      </VeltoText>
    </View>
  )
}

const styles = StyleSheet.create({
  badgePlace: { position: 'absolute', top: 0.5, insetInline: -10, alignItems: 'center' },
  badge: {
    ...getFont('Font-8B-White'),
    lineHeight: BADGE_HEIGHT,
    paddingHorizontal: 2,
    borderRadius: 2,
    overflow: 'hidden',
    backgroundColor: getColor('Yellow-50'),
  },
  onTime: { backgroundColor: getColor('Green-40') },
})
