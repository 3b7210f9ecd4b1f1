import { startTransition, useEffect, useEffectEvent } from 'react'

/**
 * Selects the day that a panel shows, at first and each time `what` it shows has changed. Otherwise the drawer would act
 * on a day that she does not see.
 */
export function useShownDay(day: number, what: string | number, onDateChange: (dateTime: number) => void): void {
  // A drag crosses a day every few frames, and the drawer need not be drawn for each.
  const select = useEffectEvent(() => startTransition(() => onDateChange(day)))
  useEffect(() => select(), [what])
}
