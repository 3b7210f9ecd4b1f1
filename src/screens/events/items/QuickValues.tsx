/*
 * Draws the grid of values that can be logged with one tap, each with a badge for how often the
 * day holds it. The cells come from the catalogue or from the user's own names, and both are
 * brought to the same shape of value, name and icon first. A tap only reports the cell's value:
 * the parent, which also owns the edit mode, decides what happens with it.
 */
import { StyleSheet, View } from 'react-native'

import { getEventValueIcon } from '@/domain/events/eventCatalogue'
import type { EventInfo } from '@/domain/events/EventInfo'
import type { EventValue } from '@/domain/records'
import { useCustomValues } from '@/engine/events/eventHooks'
import type { Values } from '@/engine/events/eventValues'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { useCellWidth, ValueCell, ValueGrid } from '../ValueGrid'
import type { EditMode } from './CustomNameButtons'
import { hasEnumValues, TYPE_COLUMN } from './itemLayout'

interface QuickValuesProps {
  event: EventInfo
  perRow: number
  /** What the day holds. */
  values: Values
  /**
   * Only changes the badges here. Taps are reported the same way in each mode.
   */
  editMode: EditMode
  onSelect: (value: EventValue['value']) => void
}

/**
 * Has no entry for 'normal', so the mode must be checked before looking one up.
 */
const MODE_BADGES = {
  edit: getBaseIcon('fill', 'edit-yellow-circular-white-border'),
  delete: getBaseIcon('fill', 'delete-red-circular-white-border'),
}

/** The values that one tap logs once more: those of the catalogue, or her own names. */
export function QuickValues({ event, perRow, values, editMode, onSelect }: QuickValuesProps) {
  const { t } = useTrans()
  // Read for catalogue types as well, because a hook must not depend on a condition.
  const names = useCustomValues(event.type)
  // The type's icon stands to the left of the grid, so its column is taken off the width that the
  // cells share.
  const width = useCellWidth(perRow, TYPE_COLUMN)
  // An own name serves as both value and text, so renaming or removing it needs no other key.
  const cells = hasEnumValues(event)
    ? event.values.map(({ value, nameKey, icon }) => ({ value, name: t(nameKey), icon }))
    : names.map((name) => ({ value: name, name, icon: getEventValueIcon(event.type, name) ?? event.icon }))
  // Leaves out the rule along with the grid. `getItemLength` likewise counts no grid row when
  // there are no names.
  if (cells.length === 0) return null

  return (
    <View>
      <ValueGrid>
        {cells.map(({ value, name, icon }, index) => {
          // With 0, 0 and 1 logged, the cell of value 0 counts 2 and its label ends in "× 2".
          const count = values.filter((logged) => logged.value === value).length
          const label = count > 0 ? `${name} × ${count}` : name
          return (
            <ValueCell
              key={index}
              {...{ name, icon, label, width }}
              isLogged={count > 0}
              onPress={() => onSelect(value)}
            >
              {count > 0 && <CountBadge count={count} />}
              {editMode !== 'normal' && <MyImage source={MODE_BADGES[editMode]} style={styles.modeBadge} />}
            </ValueCell>
          )
        })}
      </ValueGrid>
      <View style={styles.rule} />
    </View>
  )
}

/**
 * Its text does not grow with the system's font size, since the circle is only 14 high. More
 * digits widen it through `minWidth`.
 */
function CountBadge({ count }: { count: number }) {
  return (
    <View style={styles.count}>
      <VeltoText allowFontScaling={false} style={getFont('Font-8B-White')}>
        {count}
      </VeltoText>
    </View>
  )
}

/**
 * The rule and the badges are positioned absolutely, so they add nothing to the grid's height.
 */
const styles = StyleSheet.create({
  rule: { position: 'absolute', left: 10, right: 10, bottom: 0, height: 1, backgroundColor: getColor('Gray-15') },
  modeBadge: { position: 'absolute', right: -4, top: -2, width: 14, height: 14 },
  count: {
    ...BaseStyles.flexRowCenter,
    position: 'absolute',
    right: -4,
    bottom: -2,
    minWidth: 14,
    height: 14,
    paddingHorizontal: 2,
    borderRadius: 7,
    borderWidth: 1,
    borderColor: getColor('White'),
    backgroundColor: getColor('Pink-40'),
  },
})
