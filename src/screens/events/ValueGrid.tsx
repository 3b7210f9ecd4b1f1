import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import type { EventValueInfo } from '@/domain/events/EventInfo'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable, type TouchableProps } from '@/framework/ui/touch/Touchable'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getIcon } from '@/resources/pictures/IconRegistry'
import type { Picture } from '@/resources/pictures/Picture'
import { useTrans } from '@/texts/AppI18n'

import { ItemSize } from './items/itemLayout'

export const VALUE_ICON_SIZE = 36

interface ChoiceGridProps {
  values: readonly EventValueInfo[]
  perRow: number
  chosen: readonly unknown[]
  role: 'checkbox' | 'radio'
  disabled?: boolean
  onSelect: (value: number) => void
}

/** The values of a type from the catalogue, with a tick on the chosen ones. */
export function ChoiceGrid({ values, perRow, chosen, role, disabled, onSelect }: ChoiceGridProps) {
  const { t } = useTrans()
  return (
    <ValueGrid>
      {values.map(({ value, nameKey, icon }) => (
        <ValueCell
          key={value}
          {...{ icon, perRow, role, disabled }}
          name={t(nameKey)}
          checked={chosen.includes(value)}
          isLogged={chosen.includes(value)}
          onPress={() => onSelect(value)}
        />
      ))}
    </ValueGrid>
  )
}

export function ValueGrid({ children }: { children: ReactNode }) {
  return <View style={styles.grid}>{children}</View>
}

interface ValueCellProps extends Pick<TouchableProps, 'role' | 'label' | 'checked' | 'disabled' | 'onPress'> {
  name: string
  icon: Picture
  perRow: number
  /** Rings the icon, so that what a day holds stands out from the grid. */
  isLogged: boolean
  /** Badges, placed against the icon. */
  children?: ReactNode
}

export function ValueCell({ name, icon, perRow, children, isLogged, ...press }: ValueCellProps) {
  // Rounded down: otherwise a row could be a little too wide, and push its last cell into the next row.
  const width = `${Math.floor(10_000 / perRow - 1) / 100}%` as const
  return (
    <Touchable {...press} style={[styles.cell, { width }, press.disabled && styles.disabled]}>
      <View>
        <MyImage source={icon} style={styles.icon} />
        {isLogged && <View style={styles.ring} />}
        {/* Always there, so that the first tick does not wait for its picture. */}
        {press.checked !== undefined && (
          <MyImage source={TICK} style={[styles.tick, !press.checked && styles.unticked]} />
        )}
        {children}
      </View>
      <VeltoText numberOfLines={2} maxFontSizeMultiplier={1.15} style={styles.name}>
        {name}
      </VeltoText>
    </Touchable>
  )
}

const TICK = getIcon('tick-pink-circular-white-border', 'operation')

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap' },
  cell: { height: ItemSize.gridRow, alignItems: 'center', gap: 5, paddingTop: 1 },
  disabled: { opacity: 0.4 },
  icon: { width: VALUE_ICON_SIZE, height: VALUE_ICON_SIZE },
  ring: {
    position: 'absolute',
    inset: -3,
    borderRadius: VALUE_ICON_SIZE,
    borderWidth: 1.5,
    borderColor: getColor('Pink-40'),
  },
  tick: { position: 'absolute', right: -4, bottom: -2, width: 14, height: 14 },
  unticked: { opacity: 0 },
  name: { ...getFont('Font-10N-Black20'), alignSelf: 'stretch', lineHeight: 13 },
})
