import type { EventInfo } from '@/domain/events/EventInfo'
import { useRead } from '@/framework/store/hooks'
import { useTrans } from '@/texts/AppI18n'

import { ChoiceGrid } from '../ValueGrid'
import { ItemFrame } from './ItemFrame'
import { useTappedValues } from './useTappedValues'

export interface EventItemProps {
  event: EventInfo
  memberKey: string
  day: number
  perRow: number
}

/** A type whose values are ticked and unticked. */
export function EventItem({ event, memberKey, day, perRow }: EventItemProps) {
  const { t } = useTrans()
  const [values, onSelectValue] = useTappedValues(event, day, memberKey)
  const canCreate = useRead((app) => app.EventService.canCreateEventType(event.type, memberKey))
  return (
    <ItemFrame name={t(event.nameKey)}>
      <ChoiceGrid
        role="checkbox"
        values={event.values}
        perRow={perRow}
        chosen={values.map(({ value }) => value)}
        // Outside the period mode, she can correct a period's types on a day that has them, but not add them to other
        // days.
        disabled={!canCreate && values.length === 0}
        onSelect={onSelectValue}
      />
    </ItemFrame>
  )
}
