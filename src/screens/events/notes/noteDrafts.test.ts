/*
 * Checks the life of a note's draft in a started test application: typed, kept over a restart,
 * then saved, voided or kept after a failure. Each restart returns a new application, and the
 * later checks have to use that one. The places passed in decide which draft is meant, as the key
 * is made of the member, the day and the page.
 */
import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { startTestApp } from '@/shell/testing/startTestApp'

import { getDraft, saveNote, setDraft } from './noteDrafts'
import { getNoteText } from './noteText'

const day = new Date('2026-03-10T10:00').getTime()

test('a draft outlives the application, for its own day, until it is saved', async () => {
  let app = await startTestApp({ history: {} })
  const place = { memberKey: app.MemberService.getCurMemberKey(), day }
  setDraft(app, place, 'Half a thought')

  app = await app.restart()
  // The second place differs only in its date, which is part of the key, so the draft must not
  // show up there.
  expect([getDraft(app, place), getDraft(app, { ...place, day: DateTimeUtil.addDays(day, 1) })]).toEqual([
    'Half a thought',
    undefined,
  ])
  // Typing alone creates no diary event; only saveNote does.
  expect(app.EventService.getEventByType(EventType.Diary, day)).toBeUndefined()

  await saveNote(app, place, 'Half a thought')
  expect(getDraft(app, place)).toBeUndefined()
  app = await app.restart()
  expect(getDraft(app, place)).toBeUndefined()
  expect(getNoteText(app.EventService.getEventByType(EventType.Diary, day))).toBe('Half a thought')
})

test('a draft is void, and goes, once she has finished the note elsewhere', async () => {
  const events = [{ day: '2026-03-10', event: EventType.Diary, value: 'Dear diary' }]
  let app = await startTestApp({ history: { events } })
  // Without isFromList this is the logging screen's tab. The page below has the same day but a key
  // of its own, so two drafts exist side by side.
  const tab = { memberKey: app.MemberService.getCurMemberKey(), day }
  setDraft(app, tab, 'Dear diary, today')
  app = await app.restart()
  // Still valid here, because the note reads "Dear diary" just as it did when the draft was stored
  // over it.
  expect(getDraft(app, tab)).toBe('Dear diary, today')

  const page = { ...tab, isFromList: true, record: app.EventService.getEventByType(EventType.Diary, day)! }
  setDraft(app, page, 'All that has happened')
  await saveNote(app, page, 'All that has happened')
  expect(getDraft(app, tab)).toBeUndefined()
  app = await app.restart()
  expect(getDraft(app, tab)).toBeUndefined()
  // The entry is gone from the setting as well: saveNote ends by dropping its own draft, and that
  // write also filters out the void drafts of other pages.
  expect(app.EventService.getSetting('noteDrafts')).toEqual({})
})

test('what she types during a save stays unsaved, as does a text whose save fails', async () => {
  const app = await startTestApp({ history: {} })
  const place = { memberKey: app.MemberService.getCurMemberKey(), day }
  setDraft(app, place, 'One')
  // Deliberately not awaited, so that the next letters arrive while the save is running. At its
  // end saveNote finds "One more" instead of "One" and leaves the draft alone.
  const saving = saveNote(app, place, 'One')
  setDraft(app, place, 'One more')
  await saving
  expect(getDraft(app, place)).toBe('One more')

  app.phone.failStatements(/^(insert|update).* events_v2/)
  // The rejection leaves saveNote before the line that would drop the draft.
  await expect(saveNote(app, place, 'One more')).rejects.toThrow()
  expect(getDraft(app, place)).toBe('One more')
  expect(getDraft(await app.restart(), place)).toBe('One more')
})

test("of two phones' notes for one day, the one that she chose in the list is changed", async () => {
  const app = await startTestApp({
    history: { events: [{ day: '2026-03-10', event: EventType.Diary, value: 'Mine' }] },
  })
  const mine = app.EventService.getEventByType(EventType.Diary, day)!
  // A recordKey of its own makes this a second note for the same day, as if another phone had
  // written it.
  const pulled = { ...mine, id: 0, recordKey: 'theirs', createTime: mine.createTime + 1 }
  const record = await app.EventService.saveRecord('events', pulled)

  // The chosen record supplies the recordKey for the update; without it only the day, type and
  // member would be passed on.
  await saveNote(app, { memberKey: mine.memberKey, day, isFromList: true, record }, 'Changed')
  expect(app.EventService.getMemberEvents().map(getNoteText)).toEqual(['Mine', 'Changed'])
})
