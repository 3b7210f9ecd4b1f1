/*
 * Draws one cycle as a folding card with a row for each day: date, intimacy mark, probability bar
 * and percentage. The card turns the days round so that the newest comes first, and tells each row
 * whether it stands at an edge. A row works out its texts once and uses them both for what is seen
 * and for the label that is read aloud. Bar lengths and marks come from the helpers in
 * `cycleRows`.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { EventType } from '@/domain/events/EventType'
import { getEventValueName } from '@/domain/events/eventValueNames'
import { getFertilityProbabilityText } from '@/engine/cycle/fertility/conception'
import type { FertilityCycle, FertilityDay } from '@/engine/cycle/fertility/fertilityCycles'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor, getSexCountColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { getBarShare, getIntimacyMark } from './cycleRows'
import { FoldCard } from './FoldCard'

const formatDate = (time: number, withYear: boolean) => DateTimeUtil.getFormatDate(time, withYear, true, true, '.')

/** One cycle, its newest day at the top. */
export function CycleCard({ cycle, opensByDefault }: { cycle: FertilityCycle; opensByDefault: boolean }) {
  const { t } = useTrans()
  // Undefined until she first taps the header. From then on her choice wins, even if
  // `opensByDefault` changes later.
  const [chosen, choose] = useState<boolean>()
  const isOpen = chosen ?? opensByDefault
  const span = `${formatDate(cycle.startTime, true)} - ${formatDate(cycle.endTime, true)}`
  // Copied first, because `reverse` works in place and would turn round the cycle's own list at
  // every render.
  const days = [...cycle.days].reverse()
  return (
    <FoldCard
      title={cycle.isInferred ? span + t('event.inferredCycleSuffix') : span}
      isOpen={isOpen}
      onToggle={() => choose(!isOpen)}
    >
      <View role="list">
        {days.map((day, index) => (
          <DayRow key={day.dateStr} day={day} isEdge={index === 0 || index === days.length - 1} />
        ))}
      </View>
    </FoldCard>
  )
}

/**
 * The date is written on the first and last row and on days of the month divisible by 5, with a
 * dot on the rest. A cycle from the 3rd to the 12th shows the 12th, 10th, 5th and 3rd.
 */
function DayRow({ day, isEdge }: { day: FertilityDay; isEdge: boolean }) {
  const { t } = useTrans()
  const { time, probability } = day
  const date = formatDate(time, false)
  // The dash stands in where there is no text for the probability, so the column is never blank.
  const percent = getFertilityProbabilityText(probability, true) ?? '—'
  // Undefined when no intimacy is logged, or only the value that says there was none. Then the
  // cell stays empty and the row's label leaves this part out.
  const mark = getIntimacyMark(day.sexValues)
  const intimacy = mark?.kinds.map((code) => getEventValueName(t, EventType.Sex, code)).join('、')
  // A probability of null leaves the track empty, which differs from a very small one: below 0.01
  // there is still a short grey stub, 6 of 173 parts or about 3% of the track. A probability of
  // 0.1 fills 38 of 173 parts, about 22%.
  return (
    // Most rows draw a dot in place of the date, so the row as a whole says it.
    <View
      accessible
      role="listitem"
      aria-label={[date, percent, intimacy].filter(Boolean).join(' ')}
      style={styles.row}
    >
      <View style={styles.dateCell}>
        {isEdge || new Date(time).getDate() % 5 === 0 ? (
          <VeltoText allowFontScaling={false} style={getFont('Font-10N-Gray55')}>
            {date}
          </VeltoText>
        ) : (
          <View style={styles.dot} />
        )}
      </View>
      <View style={styles.intimacyCell}>
        {mark && (
          <View
            role="img"
            aria-label={intimacy}
            style={[styles.mark, { backgroundColor: getSexCountColor(mark.count) }]}
          >
            <MyImage source={getIcon(mark.isUnprotected ? 'cross-white' : 'tick-white')} style={styles.markSign} />
          </View>
        )}
      </View>
      <View style={styles.track}>
        {probability !== null && (
          <View
            style={[styles.bar, probability < 0.01 && styles.stub, { width: `${100 * getBarShare(probability)}%` }]}
          />
        )}
      </View>
      <VeltoText allowFontScaling={false} style={styles.percent}>
        {percent}
      </VeltoText>
    </View>
  )
}

/**
 * The cells beside the track have set or minimum widths, and date and percentage ignore the
 * system's font scaling. This keeps the tracks aligned from row to row, so that bars can be
 * compared, and the text within a height of 20.
 */
const styles = StyleSheet.create({
  row: { ...BaseStyles.flexRowLeft, height: 20 },
  dateCell: { minWidth: 28, alignItems: 'center' },
  dot: { width: 3, height: 3, borderRadius: 1.5, backgroundColor: getColor('Gray-40') },
  intimacyCell: { width: 25, alignItems: 'center' },
  mark: { ...BaseStyles.flexRowCenter, width: 10, height: 10, borderRadius: 2 },
  markSign: { width: 8, height: 8 },
  track: { flex: 1, height: 4, borderRadius: 2, backgroundColor: getColor('Gray-15') },
  bar: { height: 4, borderRadius: 2, backgroundColor: getColor('Pink-30') },
  stub: { backgroundColor: getColor('Gray-30') },
  percent: { ...getFont('Font-11N-Gray55'), width: 42, textAlign: 'right' },
})
