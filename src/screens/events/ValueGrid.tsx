import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import type { EventValueInfo } from '@/domain/events/EventInfo'
import { MyImage } from '@/framework/ui/image/MyImage'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { ItemCaption } from '@/framework/ui/text/ItemCaption'
import { Touchable, type TouchableProps } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getIcon } from '@/resources/pictures/IconRegistry'
import type { Picture } from '@/resources/pictures/Picture'
import { useTrans } from '@/texts/AppI18n'

import { ItemSize } from './items/itemLayout'

export const VALUE_ICON_SIZE = 36
/** Left and right of a grid in its card. */
export const GRID_PADDING = 6

/** In a card as wide as the page, with `beside` taken up by something else. */
export function useCellWidth(perRow: number, beside = 0): number {
  const aroundGrid = 2 * (LayoutConstants.boxMargin + BaseStyles.baseBoxWhite.borderWidth + GRID_PADDING)
  return Math.floor((useLayout().screenWidth - aroundGrid - beside) / perRow)
}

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
  const width = useCellWidth(perRow)
  return (
    <ValueGrid>
      {values.map(({ value, nameKey, icon }) => (
        <ValueCell
          key={value}
          {...{ icon, width, role, disabled }}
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
  width: number
  /** Rings the icon, so that what a day holds stands out from the grid. */
  isLogged: boolean
  /** Badges, placed against the icon. */
  children?: ReactNode
}

export function ValueCell({ name, icon, width, children, isLogged, ...press }: ValueCellProps) {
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
      <ItemCaption width={width}>{name}</ItemCaption>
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
})
