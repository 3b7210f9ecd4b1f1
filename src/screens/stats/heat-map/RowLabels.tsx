/*
 * Renders the labels at the left of the heat map, either months or cycles. Each label is given the
 * row height of the grid's layout, and that alone keeps it level with its cells, so the labels
 * must come in the same order as the rows.
 */
import { StyleSheet, View } from 'react-native'

import { KnownLang } from '@/framework/constants'
import { getMonthShortI18nName } from '@/framework/dates/dateNames'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { range } from '@/framework/ui/wheel/PickerOption'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import type { PeriodRow } from '../events/periodRows'

/**
 * Counted from 0, as in a JavaScript `Date`, hence the `month + 1` where a number is displayed.
 */
export const MONTHS = range(0, 11)

/** The rows of the cycles are as high as their cells, and stand close together. */
const LARGEST = 1.1

/**
 * Serves both as the visible label and as the spoken name of the cycle's row.
 */
export const getCycleName = ({ beginStr, endStr }: PeriodRow) => `${beginStr} ~ ${endStr}`

export function MonthLabels({ rowHeight }: { rowHeight: number }) {
  const { t, language } = useTrans()
  // English has a short month name, such as the one for month 0. Other languages show the number,
  // here 1, followed by a smaller word for the month.
  const isEnglish = language === KnownLang.en
  return MONTHS.map((month) => (
    <View key={month} style={[styles.month, { height: rowHeight }]}>
      <VeltoText style={styles.monthName}>{isEnglish ? getMonthShortI18nName(month, t) : month + 1}</VeltoText>
      {!isEnglish && <VeltoText style={styles.unit}>{t('date.month')}</VeltoText>}
    </View>
  ))
}

/**
 * The height is fixed, so the enlargement of the two lines of text is capped; larger text would
 * run into the next cycle. `beginTime` is the key and has to differ between cycles.
 */
export function CycleLabels({ periods, rowHeight }: { periods: readonly PeriodRow[]; rowHeight: number }) {
  const { t } = useTrans()
  return periods.map((cycle) => (
    <View key={cycle.beginTime} style={[styles.cycle, { height: rowHeight }]}>
      <VeltoText maxFontSizeMultiplier={LARGEST} style={styles.days}>
        {t('stat.periodDays', { count: cycle.days })}
      </VeltoText>
      <VeltoText maxFontSizeMultiplier={LARGEST} style={styles.dates}>
        {getCycleName(cycle)}
      </VeltoText>
    </View>
  ))
}

const styles = StyleSheet.create({
  month: { ...BaseStyles.flexRowRight, gap: 3, paddingRight: 12 },
  monthName: getFont('Font-11B-Black20'),
  unit: getFont('Font-10N-Gray55'),
  cycle: { ...BaseStyles.flexColumnLeft, paddingLeft: 16 },
  // Lifted, so that the dates stand level with the row's cells.
  days: { ...getFont('Font-9N-Gray55'), marginTop: -11, marginBottom: -1 },
  dates: getFont('Font-10B-Black20'),
})
