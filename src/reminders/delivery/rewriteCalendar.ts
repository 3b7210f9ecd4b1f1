import type { NotifyEvent } from '@/domain/NotifyRecord'
import { log } from '@/framework/util/log'
import { Utils } from '@/framework/util/Utils'

import { DeliveryInDoubt } from './Delivery'
import type { NotificationImpCalendar } from './NotificationImpCalendar'

type WrittenEvent = NotifyEvent & { eventId: string }

interface Rewrite {
  calendar: NotificationImpCalendar
  calendarId: string
  /** What the member's record says stands in the calendar. */
  recorded: readonly NotifyEvent[]
  wanted: readonly NotifyEvent[]
  saveRecord(events: NotifyEvent[]): Promise<void>
}

/** One write to the calendar: a new event, or an old one with new content. */
interface Change {
  before: WrittenEvent | undefined
  after: WrittenEvent
}

const isWritten = (event: NotifyEvent): event is WrittenEvent => Boolean(event.eventId)

/** Whether a written event can stand for a new one as it is. */
function isEventSame(a: NotifyEvent, b: NotifyEvent): boolean {
  return (
    a.alertTitle === b.alertTitle &&
    a.alertBody === b.alertBody &&
    a.finishTime === b.finishTime &&
    a.repeatInterval === b.repeatInterval &&
    a.interval === b.interval &&
    a.fireDate === b.fireDate &&
    isSameSet(a.weekDays, b.weekDays) &&
    isSameSet(a.monthDays, b.monthDays)
  )
}

function isSameSet(a: number[] | undefined, b: number[] | undefined): boolean {
  return a && b ? a.length === b.length && a.every((day) => b.includes(day)) : !a && !b
}

/** Takes the first event out of `spare` that stands in the calendar and fits. */
function takeEvent(spare: WrittenEvent[], calendarId: string | null, fits: (old: NotifyEvent) => boolean) {
  const index = spare.findIndex((old) => old.calendarId === calendarId && fits(old))
  return index < 0 ? undefined : spare.splice(index, 1)[0]
}

const takeSame = (spare: WrittenEvent[], calendarId: string | null, event: NotifyEvent) =>
  takeEvent(spare, calendarId, (old) => !old.mayBeGone && isEventSame(event, old))

/** Whether the recorded events are the wanted ones, and stand in the calendar. */
export function holdsEvents(
  recorded: readonly NotifyEvent[],
  wanted: readonly NotifyEvent[],
  calendarId: string | null,
): boolean {
  const spare = recorded.filter(isWritten)
  return recorded.length === wanted.length && wanted.every((event) => takeSame(spare, calendarId, event))
}

/**
 * Brings one member's calendar events, and her record of them, to the wanted ones with as few calls as possible:
 * keeps what is right, rewrites what is spare, creates what is lacking, and deletes the rest.
 */
export async function rewriteCalendar(rewrite: Rewrite): Promise<void> {
  const { calendar, calendarId, recorded, wanted } = rewrite
  const spare = recorded.filter(isWritten)

  // Events that can be kept are set aside first. Otherwise an early event would overwrite one that a later event needs.
  const kept = wanted.map((event) => takeSame(spare, calendarId, event))
  const changes: Change[] = []

  async function write(event: NotifyEvent): Promise<WrittenEvent> {
    const before = takeEvent(spare, calendarId, () => true)
    const eventId = await (before
      ? calendar.updateEvent(calendarId, before.eventId, event)
      : calendar.saveEvent(calendarId, event))
    const after = { ...event, eventId, calendarId }
    changes.push({ before, after })
    return after
  }

  let listed = recorded
  let deleting: readonly NotifyEvent[] = []
  try {
    const written: NotifyEvent[] = []
    for (const [index, event] of wanted.entries()) written.push(kept[index] ?? (await write(event)))
    await rewrite.saveRecord(written)
    listed = written
    deleting = spare
    // Deletes last, because that cannot be undone: an event deleted but still listed would not be written again.
    if (spare.length > 0) await calendar.removeEvents(spare.map(({ eventId }) => eventId))
  } catch (error) {
    const known = recorded.map((event) => (deleting.includes(event) ? { ...event, mayBeGone: true as const } : event))
    await undo(changes, listed, { ...rewrite, recorded: known }).catch((undoError) => {
      log.error('undo calendar changes error', undoError)
      throw new DeliveryInDoubt(error)
    })
    throw error
  }
}

/**
 * Takes back the writes of a failed run, so that the record is true again. If a write cannot be taken back, the record
 * lists it: the next run must know every event that stands in the calendar.
 */
async function undo(changes: readonly Change[], listed: readonly NotifyEvent[], rewrite: Rewrite): Promise<void> {
  const { calendar, calendarId, recorded } = rewrite
  const standing = [...recorded]

  for (const { before, after } of changes) {
    if (before) {
      const restored = await calendar.updateEvent(calendarId, after.eventId, before).then(
        (eventId) => (eventId === before.eventId ? before : { ...before, eventId }),
        () => after,
      )
      standing[recorded.indexOf(before)] = restored
    } else {
      await calendar.removeEvents([after.eventId]).catch(() => standing.push(after))
    }
  }

  if (!Utils.deepEqual(standing, listed)) await rewrite.saveRecord(standing)
}
