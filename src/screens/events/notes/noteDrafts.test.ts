import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { startTestApp } from '@/shell/testing/startTestApp'

import { getDraft, saveNote, setDraft } from './noteDrafts'
import { getNoteText } from './noteText'

const day = new Date('2026-03-10T10:00').getTime()

test('a draft outlives the application, for its own day, until it is saved', async () => {
  let app = await startTestApp({ history: {} })
  setDraft(app, { day }, 'Half a thought')

  app = await app.restart()
  expect([getDraft(app, { day }), getDraft(app, { day: DateTimeUtil.addDays(day, 1) })]).toEqual([
    'Half a thought',
    undefined,
  ])
  expect(app.EventService.getEventByType(EventType.Diary, day)).toBeUndefined()

  await saveNote(app, { day }, 'Half a thought')
  expect(getDraft(app, { day })).toBeUndefined()
  app = await app.restart()
  expect(getDraft(app, { day })).toBeUndefined()
  expect(getNoteText(app.EventService.getEventByType(EventType.Diary, day))).toBe('Half a thought')
})

test('what she types during a save stays unsaved, as does a text whose save fails', async () => {
  const app = await startTestApp({ history: {} })
  setDraft(app, { day }, 'One')
  const saving = saveNote(app, { day }, 'One')
  setDraft(app, { day }, 'One more')
  await saving
  expect(getDraft(app, { day })).toBe('One more')

  app.phone.failStatements(/^(insert|update).* events_v2/)
  await expect(saveNote(app, { day }, 'One more')).rejects.toThrow()
  expect(getDraft(app, { day })).toBe('One more')
})
