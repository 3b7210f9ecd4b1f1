import { StyleSheet, View } from 'react-native'

import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import type { PeriodOffset } from './readRing'

const ITEMS = [
  { value: -1, cycle: 'home.circleLastTime', month: 'home.circleLastMonth' },
  { value: 0, cycle: 'home.circleThisTime', month: 'home.circleThisMonth' },
  { value: 1, cycle: 'home.circleNextTime', month: 'home.circleNextMonth' },
] as const

interface CycleSwitchProps {
  offset: PeriodOffset
  byMonth: boolean
  onSwitch: (offset: PeriodOffset) => void
}

export function CycleSwitch({ offset, byMonth, onSwitch }: CycleSwitchProps) {
  const { t } = useTrans()
  return (
    <View role="tablist" style={styles.row}>
      {ITEMS.map(({ value, cycle, month }) => {
        const selected = value === offset
        return (
          <Touchable key={value} role="tab" selected={selected} style={styles.item} onPress={() => onSwitch(value)}>
            <VeltoText
              maxFontSizeMultiplier={1.3}
              style={[getFont(selected ? 'Font-12B-Black20' : 'Font-12N-Gray40'), styles.caption]}
            >
              {t(byMonth ? month : cycle)}
            </VeltoText>
            <View style={[styles.dot, selected && styles.marked]} />
          </Touchable>
        )
      })}
    </View>
  )
}

const PADDING = { x: 7, y: 10 }

const styles = StyleSheet.create({
  // It ends before the status picture; where that leaves too little room, the captions take two lines.
  row: {
    position: 'absolute',
    top: 20 - PADDING.y,
    left: 25 - PADDING.x,
    right: 122,
    flexDirection: 'row',
    pointerEvents: 'box-none',
  },
  item: { flexShrink: 1, alignItems: 'center', gap: 3, paddingHorizontal: PADDING.x, paddingVertical: PADDING.y },
  caption: { lineHeight: 14 },
  dot: { width: 4, height: 4, borderRadius: 2 },
  marked: { backgroundColor: getColor('Red-40') },
})
