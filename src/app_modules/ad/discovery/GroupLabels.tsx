/*
 * Draws a row of tabs, one for each group, and marks the selected one with a bold font and a red
 * line. It keeps no state: the index comes from outside, and a tap only reports the place of its
 * label.
 */
import { StyleSheet, View } from 'react-native'

import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'

import { useTrans } from '../AdI18n'
import type { DiscoveryGroup } from './groups'

interface GroupLabelsProps {
  groups: readonly DiscoveryGroup[]
  index: number
  onSelect: (index: number) => void
}

/** The labels share the width equally, so none moves when another turns bold. */
export function GroupLabels({ groups, index, onSelect }: GroupLabelsProps) {
  const { t } = useTrans()
  return (
    <View role="tablist" style={styles.bar}>
      {groups.map(({ titleKey }, place) => {
        // The place in the array is the identity used in both directions, so the groups must be
        // the same array, in the same order, that the scrolling works with.
        const selected = place === index
        // The line takes up its space under every label and only gains a colour when selected, so
        // the text does not jump.
        return (
          <Touchable key={titleKey} role="tab" selected={selected} style={styles.label} onPress={() => onSelect(place)}>
            <VeltoText maxFontSizeMultiplier={1.3} style={getFont(selected ? 'Font-14B-Black20' : 'Font-14N-Gray55')}>
              {t(titleKey)}
            </VeltoText>
            <View style={[styles.line, selected && styles.selectedLine]} />
          </Touchable>
        )
      })}
    </View>
  )
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', paddingHorizontal: LayoutConstants.boxMargin, backgroundColor: getColor('White') },
  label: { ...BaseStyles.flexColumnCenter, flex: 1, height: 44, gap: 4 },
  line: { width: 16, height: 3, borderRadius: 1.5 },
  selectedLine: { backgroundColor: getColor('Red-40') },
})
