import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'

import type { ThemeConfig } from '@/domain/theme/ThemeConfig'
import { useCurrentMemberKey, useMemberSetting } from '@/engine/members/memberHooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { DeviceUtil } from '@/framework/util/DeviceUtil'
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
  listStyle?: StyleProp<ViewStyle>
  /** What something else covers of its right end. The line leaves the middle only as far as it must. */
  coveredWidth?: number
  onPress?: () => void
}

/** The legend of the day marks: one line, centred, which scrolls where it is too long. */
export function DayIndicator(props: DayIndicatorProps) {
  const { theme, memberKey, memberSetting, style, listStyle, coveredWidth = 0, onPress } = props
  const { t } = useTrans()
  const currentKey = useCurrentMemberKey()
  const stored = useMemberSetting(memberKey)
  const entries = getLegendEntries(theme, memberSetting ?? stored, stored.ovulationType)
  if (entries.length === 0) return null

  // A long line would run off a narrow phone, or under the button that leads back to today.
  const isTight = entries.length > 4 && DeviceUtil.width < (entries.length > 5 ? 430 : 390)
  const marks = entries.map(({ titleKey, color, iconKey }) => (
    <View key={titleKey} style={[styles.entry, isTight && styles.tightEntry]}>
      <MyImage source={getThemeIcon(color, iconKey)} style={styles.icon} />
      <VeltoText style={getFont('Font-9N-Gray55')}>{t(titleKey)}</VeltoText>
    </View>
  ))

  return (
    <View style={[BaseStyles.flexRowCenter, style]}>
      <ScrollView
        // Another legend starts at its first entry.
        key={[memberKey ?? currentKey, ...entries.map(({ titleKey }) => titleKey)].join()}
        horizontal
        showsHorizontalScrollIndicator={false}
        alwaysBounceHorizontal={false}
        contentContainerStyle={[styles.list, listStyle]}
      >
        <View style={styles.margin} />
        {onPress ? (
          <Touchable style={styles.line} onPress={onPress}>
            {marks}
            <MyImage source={getCommIcon('go')} style={styles.arrow} />
          </Touchable>
        ) : (
          <View style={styles.line}>{marks}</View>
        )}
        <View style={[styles.margin, { minWidth: coveredWidth }]} />
      </ScrollView>
    </View>
  )
}

const styles = StyleSheet.create({
  list: { ...BaseStyles.flexRowCenter, flexGrow: 1 },
  margin: { flexGrow: 1, flexBasis: 0 },
  line: { ...BaseStyles.flexRowCenter, height: LEGEND_HEIGHT, paddingHorizontal: 5 },
  entry: { ...BaseStyles.flexRowCenter, gap: 6, marginHorizontal: 5 },
  tightEntry: { gap: 3, marginHorizontal: 3.5 },
  icon: { width: 8, height: 8 },
  arrow: { width: 6, height: 6, marginHorizontal: 5 },
})
