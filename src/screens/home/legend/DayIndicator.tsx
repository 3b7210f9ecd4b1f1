/*
 * Renders the legend under the calendar from the entries that `getLegendEntries` yields for a
 * member's mode and theme. It estimates the width of all entries before drawing, and splits them
 * over two lines if they would not fit between the side rooms. With `onPress` the whole legend
 * becomes touchable and ends in an arrow, whose width is part of the estimate. The size constants
 * feed both the estimate and the styles, so the two stay in step.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'

import type { ThemeConfig } from '@/domain/theme/ThemeConfig'
import { sum } from '@/engine/cycle/numbers'
import { useMemberSetting } from '@/engine/members/memberHooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { useLetterScale } from '@/framework/ui/text/LetterScale'
import { estimateWidth } from '@/framework/ui/text/textWidth'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { getCommIcon, getThemeIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { LEGEND_HEIGHT } from '../homeLayout'
import { getLegendEntries, type LegendSetting } from './legendEntries'

interface DayIndicatorProps {
  theme?: ThemeConfig
  /** Without a key, the current member. */
  memberKey?: string
  /** In place of her stored setting. */
  memberSetting?: LegendSetting
  style?: StyleProp<ViewStyle>
  /** The width that something else on the screen needs at each end. */
  sideRoom?: number
  onPress?: () => void
}

/** The legend of the day marks, centred: one line, or two where it is too long. */
export function DayIndicator({ theme, memberKey, memberSetting, style, sideRoom = 0, onPress }: DayIndicatorProps) {
  const { t } = useTrans()
  const { screenWidth } = useLayout()
  // Capped at the same factor as the titles' `maxFontSizeMultiplier`; otherwise the estimate would
  // exceed what is drawn when letters are set very large.
  const scale = Math.min(LARGEST, useLetterScale())
  // Read even when `memberSetting` is given, because the ovulation type comes from the stored
  // setting in either case.
  const stored = useMemberSetting(memberKey)
  const entries = getLegendEntries(theme, memberSetting ?? stored, stored.ovulationType)
  // Health mode has no entries. The return has to stay below the hooks, which must run on each
  // render.
  if (entries.length === 0) return null

  const titles = entries.map(({ titleKey }) => t(titleKey))
  // The arrow adds 6 + 2 * 4 = 14.
  const length = sum(titles.map((title) => getEntryWidth(title, scale))) + (onPress ? ARROW_SIZE + 2 * ENTRY_MARGIN : 0)
  // The legend is centred, so room needed at one end is lost at both: a screen of 360 with a
  // `sideRoom` of 50 leaves 260.
  const isLong = length > screenWidth - 2 * sideRoom
  // An odd count puts the extra entry on the first line: 5 entries become 3 and 2.
  const perLine = isLong ? Math.ceil(entries.length / 2) : entries.length
  // Each number is the index of a line's first entry. It also finds the title, as `index` restarts
  // at 0 on each line while `titles` covers all entries. The arrow goes on the line that reaches
  // the last entry.
  const lines = (isLong ? [0, perLine] : [0]).map((from) => (
    <View key={from} style={BaseStyles.flexRowCenter}>
      {entries.slice(from, from + perLine).map(({ titleKey, color, iconKey }, index) => (
        <View key={titleKey} style={styles.entry}>
          <MyImage source={getThemeIcon(color, iconKey)} style={styles.icon} />
          <VeltoText maxFontSizeMultiplier={LARGEST} style={styles.title}>
            {titles[from + index]}
          </VeltoText>
        </View>
      ))}
      {onPress && from + perLine >= entries.length && <MyImage source={getCommIcon('go')} style={styles.arrow} />}
    </View>
  ))
  return onPress ? (
    <Touchable hitSlop={7} style={[styles.legend, style]} onPress={onPress}>
      {lines}
    </Touchable>
  ) : (
    <View style={[styles.legend, style]}>{lines}</View>
  )
}

const LARGEST = 1.15
const ICON_SIZE = 8
const ICON_GAP = 4
const ENTRY_MARGIN = 4
const ARROW_SIZE = 6
const FONT = getFont('Font-9N-Gray55')

/**
 * Icon, gap and margins take 8 + 4 + 8 = 20; only the text part grows with the letter scale.
 */
const getEntryWidth = (title: string, scale: number): number =>
  ICON_SIZE + ICON_GAP + 2 * ENTRY_MARGIN + estimateWidth(title) * (FONT.fontSize ?? 0) * scale

const styles = StyleSheet.create({
  legend: { ...BaseStyles.flexColumnCenter, minHeight: LEGEND_HEIGHT },
  entry: { ...BaseStyles.flexRowCenter, gap: ICON_GAP, marginHorizontal: ENTRY_MARGIN },
  icon: { width: ICON_SIZE, height: ICON_SIZE },
  title: { ...FONT, lineHeight: 14 },
  arrow: { width: ARROW_SIZE, height: ARROW_SIZE, marginHorizontal: ENTRY_MARGIN },
})
