/** The building blocks of a value page's column. */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import type { EventInfo } from '@/domain/events/EventInfo'
import { GroupMenu } from '@/framework/ui/group-menu/GroupMenu'
import type { GroupMenuItem } from '@/framework/ui/group-menu/MenuItem'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { BaseStyles } from '@/resources/BaseStyles'

import { SectionTitle } from '../SectionTitle'
import { ChoiceGrid, GRID_PADDING } from '../ValueGrid'

export function Section({ title, rows }: { title?: ReactNode; rows: GroupMenuItem[] }) {
  return (
    <>
      {typeof title === 'string' ? <SectionTitle title={title} /> : title}
      <GroupMenu items={rows} style={styles.rows} />
    </>
  )
}

/** For a row whose date or number is never cut; the title beside it wraps instead. */
export const KEEP_WHOLE = { titleLines: 2, flexSide: 'left' } as const

interface ChoiceSectionProps {
  title: string
  event: EventInfo
  chosen: unknown
  onSelect: (value: number) => void
}

export function ChoiceSection({ title, event, chosen, onSelect }: ChoiceSectionProps) {
  // Five in a row would break the longer names apart on the smallest phones.
  const perRow = useLayout().screenWidth < 360 ? 4 : 5
  return (
    <>
      <SectionTitle title={title} />
      <View role="radiogroup" aria-label={title} style={styles.choices}>
        <ChoiceGrid role="radio" values={event.values} perRow={perRow} chosen={[chosen]} onSelect={onSelect} />
      </View>
    </>
  )
}

const styles = StyleSheet.create({
  rows: { marginTop: 10, paddingHorizontal: 16 },
  choices: {
    ...BaseStyles.baseBoxWhite,
    marginTop: 10,
    paddingTop: 16,
    paddingBottom: 6,
    paddingHorizontal: GRID_PADDING,
  },
})
