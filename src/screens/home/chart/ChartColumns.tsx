import { memo, startTransition, useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { DayType } from '@/domain/cycle/DayType'
import { RecordMode } from '@/domain/members/RecordMode'
import { getRecordModeTheme, getRecordModeThemeValue } from '@/domain/theme/recordModeTheme'
import { getIconKeysForCate } from '@/domain/theme/themeCategories'
import type { ThemeConfig } from '@/domain/theme/ThemeConfig'
import type { Point } from '@/framework/charts/curve'
import { getYearLabels } from '@/framework/charts/dayAxis'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import type { Translate } from '@/framework/i18n/table'
import { useSetting } from '@/framework/store/hooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { TapArea } from '@/framework/ui/touch/TapArea'
import { getFont } from '@/resources/fonts'
import { getThemeIcon } from '@/resources/pictures/IconRegistry'
import { type TextKey, useTrans } from '@/texts/AppI18n'

import { ChartCurve } from './ChartCurve'
import { type ChartSpot, type EventChartLayout, PLOT_MARGIN } from './chartLayout'
import { getValueText, type Measure } from './markLines'

interface ChartColumnsProps {
  layout: EventChartLayout
  measure: Measure
  /** The column under the cursor; -1 for none. */
  selected: number
  onTapAt: (point: Point) => void
  /** For a key or a screen reader, which press a column without touching a point in it. */
  onChoose: (spot: ChartSpot) => void
}

const TILE_DAYS = 5
const ICON_SIZE = 8

/**
 * The days, in tiles of a few columns. Those in sight are drawn at once and the earlier ones follow a tile a frame, so
 * the chart opens as fast with a year as with a week, and scrolling draws nothing.
 */
export function ChartColumns({ layout, measure, selected, onTapAt, onChoose }: ChartColumnsProps) {
  const { t } = useTrans()
  const theme = useSetting('theme')
  const count = layout.days.length
  const [firstDrawn, setFirstDrawn] = useState(Math.floor((count - layout.listWidth / layout.dayWidth) / TILE_DAYS))

  useEffect(() => {
    if (firstDrawn <= 0) return undefined
    const frame = requestAnimationFrame(() => startTransition(() => setFirstDrawn(firstDrawn - 1)))
    return () => cancelAnimationFrame(frame)
  }, [firstDrawn])

  const starts = Array.from({ length: Math.ceil(count / TILE_DAYS) }, (_, tile) => tile * TILE_DAYS)
  return starts.slice(Math.max(0, firstDrawn)).map((from) => {
    const to = Math.min(count, from + TILE_DAYS)
    const own = from <= selected && selected < to ? selected : -1
    return <Tile key={from} {...{ layout, measure, theme, t, from, to, onTapAt, onChoose }} selected={own} />
  })
}

/** Theme and wording are handed down, which spares each column its own subscriptions. */
interface TileProps extends ChartColumnsProps {
  from: number
  to: number
  theme: ThemeConfig | undefined
  t: Translate<TextKey>
}

// The compiler does not remember the items of a list one by one.
const Tile = memo(function Tile({ from, to, selected, ...props }: TileProps) {
  const { days, dayWidth, plotHeight } = props.layout
  const years = getYearLabels(
    days.slice(Math.max(0, from - 1), to).map(({ dateTime }) => dateTime),
    '',
  ).slice(from - to)
  return (
    <View style={[styles.tile, { left: from * dayWidth, height: plotHeight + PLOT_MARGIN.bottom }]}>
      <ChartCurve layout={props.layout} from={from} to={to} />
      {years.map((year, step) => (
        <Column key={step} {...props} index={from + step} year={year} isSelected={from + step === selected} />
      ))}
    </View>
  )
})

interface ColumnProps extends Omit<TileProps, 'selected' | 'from' | 'to'> {
  index: number
  /** Empty unless the year begins here. */
  year: string
  isSelected: boolean
}

function Column({ layout, measure, theme, t, index, year, isSelected, onTapAt, onChoose }: ColumnProps) {
  const { dayWidth } = layout
  const { dateTime, dayType, values } = layout.days[index]!
  const font = [getFont(isSelected ? 'Font-10B-Black20' : 'Font-10N-Gray60'), dayWidth < 34 && styles.narrow]
  const label = [DateTimeUtil.getFormatDate(dateTime), ...values.map(({ value }) => getValueText(t, measure, value))]

  function onTap(point: Point | undefined) {
    if (point) onTapAt({ x: index * dayWidth + point.x, y: point.y })
    else onChoose(values.at(-1) ?? { time: DateTimeUtil.getNoonTime(dateTime) })
  }

  return (
    <TapArea label={label.join(', ')} style={{ width: dayWidth }} onTap={onTap}>
      <View style={styles.foot}>
        {dayType !== DayType.Normal && <MyImage source={getDayTypeIcon(dayType, theme)} style={styles.icon} />}
        <VeltoText allowFontScaling={false} style={font}>
          {DateTimeUtil.getFormatDate(dateTime, false)}
        </VeltoText>
        {year ? (
          <VeltoText allowFontScaling={false} style={font}>
            {year}
          </VeltoText>
        ) : null}
      </View>
    </TapArea>
  )
}

function getDayTypeIcon(dayType: Exclude<DayType, 'normal'>, theme: ThemeConfig | undefined) {
  const colors = getRecordModeTheme(theme, RecordMode.Period)
  return getThemeIcon(getRecordModeThemeValue(colors, dayType), getIconKeysForCate(dayType, colors.shape))
}

const styles = StyleSheet.create({
  tile: { position: 'absolute', top: 0, flexDirection: 'row' },
  // Wider than the column, or a date would break in two.
  foot: {
    position: 'absolute',
    left: -6,
    right: -6,
    bottom: 0,
    height: 38,
    paddingTop: ICON_SIZE + 2,
    alignItems: 'center',
    pointerEvents: 'none',
  },
  icon: { position: 'absolute', top: 0, width: ICON_SIZE, height: ICON_SIZE },
  // At the full size, the dates of the narrowest columns run together.
  narrow: { fontSize: 9, letterSpacing: -0.2 },
})
