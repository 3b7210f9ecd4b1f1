import { memo } from 'react'
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native'

import type { ThemeConfig } from '@/domain/theme/ThemeConfig'
import { KnownLang } from '@/framework/constants'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { Utils } from '@/framework/util/Utils'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getThemeIcon, getThemeMarkerIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import type { DayMarking } from './DayMarking'
import { type DayPresentation, getThemeColor, resolveDayPresentation } from './DayPresentation'
import { describeDay } from './describeDay'
import { getMarkerSize, PERCENT_SCALE } from './markerSize'
import { TodayPatch } from './TodayPatch'

interface CalendarDayProps {
  dateTime: number
  marking?: DayMarking
  theme?: ThemeConfig
  inMonth?: boolean
  /** The size of the box. The cell around it takes its share of the row. */
  width: number
  height: number
  /** The space to the next box and to the one below. The day's marks must fit into it. */
  gap?: { x: number; y: number }
  isToday?: boolean
  /** Leaves a day outside the month blank. */
  onlyMonthDay?: boolean
  markerStyle?: StyleProp<TextStyle>
  /** Without it the day is a picture and no button. */
  onDayPress?: (dateTime: number) => void
}

const FOCUS_ICON = 7
/** The width of a box that two digits fill at their normal size. */
const LEAST_WIDTH = 25
const AMPLE_GAP = { x: Infinity, y: Infinity }

/** One day of a month. Compared by value, since a month's markings are built anew whenever any of them changes. */
export const CalendarDay = memo(DayCell, Utils.deepEqual)

function DayCell(props: CalendarDayProps) {
  const {
    dateTime,
    marking,
    theme,
    inMonth = true,
    width,
    height,
    gap = AMPLE_GAP,
    isToday = false,
    onDayPress,
  } = props
  const { t, language } = useTrans()
  if (props.onlyMonthDay && !inMonth) return <View style={styles.cell} />

  const look = resolveDayPresentation(marking, theme, inMonth)
  const { frame, primary, eventIndicator: dot, pregnancyWeek } = look
  // A frame shown for the first time takes a moment to load, and the white number must not vanish meanwhile.
  const backing = look.state.selected && frame.filled && { borderRadius: width / 2, backgroundColor: frame.color }
  // Without room under the box the icons move onto its edge, where they also stand for the dot.
  const isFocusInside = look.focusEventIcons.length > 0 && gap.y < FOCUS_ICON + 1
  const box = (
    <View style={[styles.box, { width, height }, backing]}>
      {isToday && !look.state.selected && <TodayPatch frame={frame} size={width} theme={marking?.selectionTheme} />}
      {frame.iconKey && <MyImage source={getThemeIcon(frame.theme, frame.iconKey)} style={styles.fill} />}
      {primary.kind === 'boundaryIcon' ? (
        <MyImage source={getThemeIcon(primary.iconTheme, primary.iconKey)} style={styles.fill} />
      ) : (
        <VeltoText
          maxFontSizeMultiplier={Math.min(1.3, Math.max(1, width / LEAST_WIDTH))}
          style={[styles.date, isToday && styles.today, { color: primary.textColor }]}
        >
          {isToday && language !== KnownLang.en ? t('home.today') : new Date(dateTime).getDate()}
        </VeltoText>
      )}
      {dot.visible && !isFocusInside && (
        <View style={[styles.dot, { bottom: getDotBottom(width), backgroundColor: dot.color }]} />
      )}
      {(look.ovulation.predict || look.ovulation.recorded) && <Hearts {...look.ovulation} />}
      {look.marker.probabilityText || look.marker.dayText ? (
        <Marker {...look.marker} gap={gap.x} style={props.markerStyle} />
      ) : null}
      {look.focusEventIcons.length > 0 && (
        <FocusIcons keys={look.focusEventIcons} style={isFocusInside && [styles.inside, { bottom: 1 - gap.y }]} />
      )}
      {pregnancyWeek && (
        <View
          style={[styles.week, width < 30 && styles.smallWeek, { backgroundColor: getThemeColor(pregnancyWeek.theme) }]}
        >
          <VeltoText allowFontScaling={false} style={getFont('Font-7B-White')}>
            {pregnancyWeek.text}
          </VeltoText>
        </View>
      )}
    </View>
  )

  if (!onDayPress) return <View style={styles.cell}>{box}</View>
  return (
    <Touchable label={describeDay(dateTime, look, isToday, t)} style={styles.cell} onPress={() => onDayPress(dateTime)}>
      {box}
    </Touchable>
  )
}

/** In a small box the dot moves down, to stay clear of the number. */
function getDotBottom(width: number): number {
  if (width < 27) return 2.5
  return width < 30 ? 4 : 5
}

function Hearts({ predict, recorded, predictTheme, recordedTheme }: DayPresentation['ovulation']) {
  return (
    <View style={styles.hearts}>
      {predict && <MyImage source={getThemeIcon(predictTheme, '@heart-edge')} style={styles.heart} />}
      {recorded && <MyImage source={getThemeIcon(recordedTheme, '@heart')} style={styles.heart} />}
    </View>
  )
}

function Marker(props: DayPresentation['marker'] & { gap: number; style: StyleProp<TextStyle> }) {
  const { probabilityText, color, dayText, dayColor, gap, style } = props
  const fontSize = getMarkerSize(probabilityText || `${dayText}`, gap)
  return probabilityText ? (
    <VeltoText maxFontSizeMultiplier={1.2} style={[styles.marker, { color, fontSize }, style]}>
      {probabilityText.split('%')[0]}
      <VeltoText style={[styles.percent, { fontSize: PERCENT_SCALE * fontSize }]}>%</VeltoText>
    </VeltoText>
  ) : (
    <VeltoText
      maxFontSizeMultiplier={1.2}
      style={[styles.marker, styles.dayNumber, { color: dayColor, fontSize }, style]}
    >
      {dayText}
    </VeltoText>
  )
}

function FocusIcons({ keys, style }: { keys: readonly string[]; style: StyleProp<ViewStyle> }) {
  return (
    <View style={[styles.focusIcons, style]}>
      {keys.map((key) => (
        <MyImage key={key} source={getThemeMarkerIcon(key)} style={styles.focusIcon} />
      ))}
    </View>
  )
}

const onWhite = { borderRadius: 6, backgroundColor: getColor('White') }

const styles = StyleSheet.create({
  cell: { ...BaseStyles.flexColumnCenter, flex: 1 },
  box: { ...BaseStyles.flexColumnCenter, pointerEvents: 'none' },
  fill: { position: 'absolute', width: '100%', height: '100%' },
  date: getFont('Font-13B-Black20'),
  today: { fontSize: 12 },
  dot: { position: 'absolute', width: 3, height: 3, borderRadius: 1.5 },
  // On the corner, and a second one to its left: in the gap, a heart could belong to either day.
  hearts: { ...onWhite, position: 'absolute', top: -4, right: -4, flexDirection: 'row', gap: 1, padding: 1.5 },
  heart: { width: 8, height: 8 },
  week: {
    ...BaseStyles.flexColumnCenter,
    position: 'absolute',
    top: -3,
    left: -3,
    width: 15,
    height: 15,
    borderRadius: 7.5,
    borderWidth: 1,
    borderColor: getColor('White'),
  },
  smallWeek: { top: -5, left: -5, width: 14, height: 14 },
  // A text outside the box has no width of its own.
  marker: { ...getFont('Font-9B-Gray40'), position: 'absolute', left: '100%', bottom: 1, width: 36, textAlign: 'left' },
  dayNumber: { marginLeft: 1 },
  percent: { fontFamily: getFont('Font-7N-Gray40').fontFamily },
  focusIcons: { position: 'absolute', bottom: -FOCUS_ICON, flexDirection: 'row', gap: 2 },
  inside: { ...onWhite, gap: 0.5, paddingHorizontal: 1 },
  focusIcon: { width: FOCUS_ICON, height: FOCUS_ICON },
})
