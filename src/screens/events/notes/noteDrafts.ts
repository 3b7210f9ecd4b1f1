/**
 * What she has typed into a day's note and not yet saved. The running value changes at once, for the field. The setting
 * is written to the disk, so the text is still there after the phone has ended the application.
 */
import { EventType } from '@/domain/events/EventType'
import type { DayEventRecord } from '@/domain/records'
import type { Services } from '@/framework/catalogue'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { log } from '@/framework/util/log'

import { getNoteText } from './noteText'

type App = Pick<Services, 'EventService'>

/** A page on which a note is written. One day can be open on two at once, and each has its own draft. */
export interface NotePlace {
  memberKey: string
  day: number
  /** The page that the note list opens, rather than the logging screen's tab. */
  isFromList?: boolean
  /** The note that she chose there: two phones may each have written one for the day. */
  record?: DayEventRecord
}

function keyOf({ memberKey, day, isFromList, record }: NotePlace): string {
  return `${memberKey}/${DateTimeUtil.getFormatDate(day)}${isFromList ? `/list/${record?.createTime ?? 0}` : ''}`
}

/** The page whose draft has this key. */
function placeOf({ EventService: events }: App, key: string): NotePlace {
  const [memberKey = '', date = '', list, createTime] = key.split('/')
  const notes = list ? events.getMemberEvents(memberKey, [EventType.Diary]) : []
  const record = notes.find((note) => note.createTime === Number(createTime))
  return { memberKey, day: DateTimeUtil.parseDateStr(date), isFromList: !!list, record }
}

export function findNote({ EventService: events }: App, { memberKey, day, record }: NotePlace) {
  const chosen = record && events.getRecordByKey('events', record.recordKey)
  return chosen ?? events.getEventByType(EventType.Diary, day, memberKey) ?? record
}

export function getDraft(app: App, place: NotePlace): string | undefined {
  const key = keyOf(place)
  const typed = app.EventService.getRunningState('typedNotes')[key]
  return typed === undefined ? readSafetyCopy(app, place) : (typed ?? undefined)
}

/** It is void once the note itself has been changed, on another page or another phone: she has moved on. */
function readSafetyCopy(app: App, place: NotePlace): string | undefined {
  const events = app.EventService
  const draft = events.getSetting('noteDrafts')[keyOf(place)]
  if (draft === undefined || typeof draft === 'string') return draft
  const isVoid = !events.hasLoadFailed('events') && draft.over !== getNoteText(findNote(app, place))
  return isVoid ? undefined : draft.text
}

/** Null drops the draft. */
export function setDraft(app: App, place: NotePlace, text: string | null): void {
  const events = app.EventService
  const key = keyOf(place)
  events.updateRunningState('typedNotes', { ...events.getRunningState('typedNotes'), [key]: text })
  // Only a safety copy: she hears of a full disk when she saves, not at every letter.
  log.guard('Keeping a draft', () =>
    events.updateSetting('noteDrafts', (stored) => {
      const typed = events.getRunningState('typedNotes')
      const others = Object.entries(stored).filter(
        ([other]) => other !== key && (other in typed || readSafetyCopy(app, placeOf(app, other)) !== undefined),
      )
      const own = text === null ? {} : { [key]: { text, over: getNoteText(findNote(app, place)) } }
      return { ...Object.fromEntries(others), ...own }
    }),
  )
}

/** Makes `text` the day's note. What she types while it is being written stays a draft. */
export async function saveNote(app: App, place: NotePlace, text: string): Promise<void> {
  const values = [{ time: Date.now(), value: text }]
  await app.EventService.updateEventValues(EventType.Diary, place.day, values, place.memberKey, place.record?.recordKey)
  if (getDraft(app, place) === text) setDraft(app, place, null)
}
