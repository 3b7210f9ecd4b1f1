/*
 * Draws one day of the cycle ring as a touchable, either as a full dot with icon, heart or date,
 * or as a small bead or point. The marking and theme are first resolved into one presentation,
 * which both the drawing and the spoken label use, so the two cannot disagree about the day. The
 * ring supplies place and scale; a press hands back the day's time. No state is kept here.
 */
import { memo } from 'react'
import { StyleSheet, View } from 'react-native'

import type { ThemeConfig } from '@/domain/theme/ThemeConfig'
import { KnownLang } from '@/framework/constants'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { DeviceUtil } from '@/framework/util/DeviceUtil'
import { Utils } from '@/framework/util/Utils'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getThemeIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { type DayPresentation, resolveDayPresentation } from '../day/DayPresentation'
import { describeDay } from '../day/describeDay'
import { TodayPatch } from '../day/TodayPatch'
import type { DetailedDay } from './dayDetails'
import { DOT_SIZE } from './ringGeometry'

/**
 * The box is the touch area and may be narrower than a full dot, which is laid out at its own size
 * and then scaled.
 */
interface CircleDayProps {
  marking: DetailedDay
  theme?: ThemeConfig
  isToday: boolean
  /** Its place in the outer disc. */
  box: { left: number; top: number; width: number; height: number }
  /** The scale at which a full dot is drawn. */
  scale: number
  /**
   * Receives the time of the marking, not an index in the ring.
   */
  onDayPress: (dateTime: number) => void
}

const BEAD_SIZE = 10
const POINT_SIZE = 4

/** One day of the ring. Compared by value, since every tap lays the whole ring out anew. */
export const CircleDay = memo(Dot, Utils.deepEqual)

function Dot({ marking, theme, isToday, box, scale, onDayPress }: CircleDayProps) {
  const { t } = useTrans()
  const look = resolveDayPresentation(marking, theme)
  // A day whose main sign is a boundary icon is drawn in full even when no detail is asked for,
  // since a bead cannot carry the icon. Full dots are raised above their neighbours, which they
  // may overlap.
  const isFull = marking.showDetail || look.primary.kind === 'boundaryIcon'
  return (
    <Touchable
      label={describeDay(marking.time, look, isToday, t)}
      style={[styles.box, box, isFull && styles.inFront]}
      onPress={() => onDayPress(marking.time)}
    >
      {isFull ? (
        <FullDot look={look} marking={marking} isToday={isToday} scale={scale} />
      ) : (
        <CompactDot frame={look.frame} colored={marking.colored} room={box.width} />
      )}
    </Touchable>
  )
}

interface FullDotProps extends Pick<CircleDayProps, 'marking' | 'isToday' | 'scale'> {
  look: DayPresentation
}

function FullDot({ look, marking, isToday, scale }: FullDotProps) {
  const { t, language } = useTrans()
  const { frame, primary, eventIndicator, ovulation } = look
  // The heart takes the place of the date, but gives way to a boundary icon.
  const heart = getHeart(ovulation)
  // Later children lie over earlier ones: today's patch, the frame, then icon, heart or date, and
  // the event mark on top. A selected day gets no patch, even if it is today. Today reads as a
  // word except in English, where the date number stays. The scale is applied only below 1, so a
  // dot is never enlarged.
  return (
    <View style={[styles.full, scale < 1 && { transform: [{ scale }] }]}>
      {isToday && !marking.selected && <TodayPatch frame={frame} size={DOT_SIZE} theme={marking.selectionTheme} />}
      {frame.iconKey && <MyImage source={getThemeIcon(frame.theme, frame.iconKey)} style={styles.fill} />}
      {primary.kind === 'boundaryIcon' ? (
        <MyImage source={getThemeIcon(primary.iconTheme, primary.iconKey)} style={styles.fill} />
      ) : heart ? (
        <MyImage source={heart} style={styles.heart} />
      ) : (
        <VeltoText
          maxFontSizeMultiplier={1.15}
          style={[styles.date, isToday && styles.today, { color: primary.textColor }]}
        >
          {isToday && language !== KnownLang.en ? t('home.today') : new Date(marking.time).getDate()}
        </VeltoText>
      )}
      {eventIndicator.visible && <View style={[styles.event, { backgroundColor: eventIndicator.color }]} />}
    </View>
  )
}

/** A bead in the day's colour, or a grey point. It shrinks where a very long cycle leaves it little room. */
function CompactDot({ frame, colored, room }: { frame: DayPresentation['frame']; colored: boolean; room: number }) {
  // The point has a fixed size and takes no account of the room.
  if (!colored) return <View style={styles.point} />
  // Two points of the room stay free as a gap, within the limits of 4 and 10: a room of 20 gives
  // 10, a room of 9 gives 7, and a room of 5 still gives 4.
  const size = Math.min(BEAD_SIZE, Math.max(POINT_SIZE, room - 2))
  // A filled frame colours the whole bead, and one that has just an icon becomes a coloured
  // outline. With neither, no paint is added and the bead stays white.
  const paint = frame.filled
    ? { backgroundColor: frame.color }
    : frame.iconKey && { borderWidth: 1.5, borderColor: frame.color }
  // The paint comes last in the list, so its background replaces the white of the bead style.
  return <View style={[styles.bead, { width: size, height: size }, paint]} />
}

function getHeart({ recorded, recordedTheme, predict, predictTheme }: DayPresentation['ovulation']) {
  // A recorded ovulation wins over a predicted one on the same day, and each takes its icon from
  // its own theme.
  if (recorded) return getThemeIcon(recordedTheme, '@heart-with-white-frame')
  return predict ? getThemeIcon(predictTheme, '@heart-edge-with-white-frame') : undefined
}

/**
 * The dots ignore pointer events, so a press reaches the touchable around them. The bead's radius
 * is half of its largest size, which keeps smaller beads round as well.
 */
const styles = StyleSheet.create({
  box: { ...BaseStyles.flexColumnCenter, position: 'absolute' },
  inFront: { zIndex: 1 },
  full: { ...BaseStyles.flexColumnCenter, width: DOT_SIZE, height: DOT_SIZE, pointerEvents: 'none' },
  fill: { position: 'absolute', width: '100%', height: '100%' },
  heart: { width: 10, height: 10 },
  date: getFont('Font-11B-Black20'),
  today: { fontSize: 10, marginBottom: 1, marginTop: DeviceUtil.isIOS ? 0 : 1 },
  event: { position: 'absolute', bottom: 2, width: 3, height: 3, borderRadius: 1.5 },
  bead: { borderRadius: BEAD_SIZE / 2, backgroundColor: getColor('White'), pointerEvents: 'none' },
  point: {
    width: POINT_SIZE,
    height: POINT_SIZE,
    borderRadius: POINT_SIZE / 2,
    backgroundColor: getColor('Black-20'),
    pointerEvents: 'none',
  },
})
