/*
 * Draws a row of tabs that switches an item's chart from one way of drawing to another. The item
 * decides which field of the shared filter holds the choice and which options belong to it. The
 * filter then marks the matching tab, and a press writes the same field back. No choice is kept
 * here, so the mark moves once the filter has changed.
 */
import { StyleSheet, View } from 'react-native'

import { EventType } from '@/domain/events/EventType'
import { isMeasured } from '@/domain/events/eventUnits'
import { EventChartTypes, PeriodChartTypes, SleepChartTypes, ValueChartTypes } from '@/domain/StatFilter'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import { useChangeFilter, useIsNarrow, useStatFilter } from '../statHooks'
import type { StatItem } from '../StatService'

/**
 * The cases are tried from top to bottom, so water and blood pressure end with undefined before
 * isMeasured is asked about them. Each `as const` keeps the field name literal, which lets it
 * index the filter with its own type.
 */
function getChartKinds(item: StatItem) {
  if (item === EventType.DrinkWater || item === EventType.BloodPressure) return undefined
  if (item === 'period') return { field: 'periodChartType', options: PeriodChartTypes } as const
  if (item === EventType.Sleep) return { field: 'sleepChartType', options: SleepChartTypes } as const
  if (isMeasured(item)) return { field: 'valueChartType', options: ValueChartTypes } as const
  return { field: 'eventChartType', options: EventChartTypes } as const
}

/** For an item that can be drawn in two ways, chooses between them. */
export function ChartKindSwitch({ item }: { item: StatItem }) {
  const { t } = useTrans()
  const filter = useStatFilter()
  const changeFilter = useChangeFilter()
  const isNarrow = useIsNarrow()
  const kinds = getChartKinds(item)
  // Has to stay below the hooks: the item can change between one with a choice and one without,
  // and React needs the same hooks in each render.
  if (!kinds) return null

  return (
    <View role="tablist" style={styles.track}>
      {kinds.options.map(({ key, nameKey }) => {
        // Reads the very field that a press writes, so another kind of item keeps its own choice
        // in its own field.
        const selected = filter[kinds.field] === key
        return (
          <Touchable
            key={key}
            role="tab"
            selected={selected}
            style={styles.target}
            onPress={() => changeFilter({ [kinds.field]: key })}
          >
            <View style={[styles.segment, isNarrow && styles.narrow, selected && styles.selected]}>
              <VeltoText style={getFont(selected ? 'Font-11B-Black20' : 'Font-11N-Gray55')}>{t(nameKey)}</VeltoText>
            </View>
          </Touchable>
        )
      })}
    </View>
  )
}

const styles = StyleSheet.create({
  track: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 28,
    paddingHorizontal: 2,
    borderRadius: 9,
    backgroundColor: getColor('Gray-08'),
  },
  // Higher than the track: a hit slop would reach into the other segment.
  target: { height: 40, justifyContent: 'center' },
  segment: { height: 24, minWidth: 42, paddingHorizontal: 7, justifyContent: 'center', borderRadius: 7 },
  narrow: { minWidth: 36, paddingHorizontal: 5 },
  selected: { backgroundColor: getColor('White'), boxShadow: '0 1px 3px rgba(60,72,91,0.14)' },
})
