import { expect, onTestFinished, test, vi } from 'vitest'

import { alarmsOf, dayBefore, notificationsOf, startRemindedPhone } from '../testing/remindedPhone'

const time = (localTime: string) => new Date(localTime).getTime()

test('a notification carries the badge and an id; one whose time has passed is left out', async () => {
  const { app, notify, me } = await startRemindedPhone('ios')
  await notify.saveMemberReminder(me, 'a', {
    ...dayBefore,
    eventType: 'none',
    offsetType: 'date',
    reminderDate: '2026-03-10',
    times: ['09:59', '10:01'],
  })

  const fireDate = time('2026-03-10T10:01')
  expect(notificationsOf(app).read().scheduled).toMatchObject([
    { fireDate, isSilent: false, applicationIconBadgeNumber: 1, userInfo: { id: `NOTIFY-a-${me}-${fireDate}` } },
  ])
  expect(notify.getSetting('notifyTimes')).toMatchObject({ times: [fireDate], hasMore: false, refreshAfter: null })
})

test('sixty are pending at most; the first start after the thirty-first schedules the next', async () => {
  const { app, notify, me } = await startRemindedPhone('ios')
  const times = ['09:00', '12:00', '15:00']
  await notify.saveMemberReminder(me, 'a', { ...dayBefore, offsetType: 'every', content: 'Day #C#', times })
  expect(alarmsOf(app)).toHaveLength(60)
  expect(alarmsOf(app).at(-1)).toBe('2026-06-25 15:00 Day 5')
  expect(notify.getSetting('notifyTimes')).toMatchObject({ hasMore: true, refreshAfter: time('2026-05-24T09:00') })

  vi.setSystemTime('2026-05-24T08:59')
  const early = await app.restart()
  expect(alarmsOf(app)[0]).toBe('2026-03-29 09:00 Day 1')

  vi.setSystemTime('2026-05-24T09:01')
  await early.restart()
  expect(alarmsOf(app)).toHaveLength(60)
  expect(alarmsOf(app)[0]).toBe('2026-05-24 12:00 Day 1')
})

test('a reminder that rang early, while the clock was ahead, is scheduled again by the next start', async () => {
  const { app, notify, me } = await startRemindedPhone('ios')
  await notify.saveMemberReminder(me, 'a', dayBefore)
  const alarms = alarmsOf(app)
  notificationsOf(app).write({ scheduled: notificationsOf(app).read().scheduled.slice(1) })
  expect(alarmsOf(await app.restart())).toEqual(alarms)
})

test('one notification that the system refuses does not hold up the others', async () => {
  const { app, notify, me } = await startRemindedPhone('ios')
  vi.spyOn(app.phone.localNotifications, 'schedule').mockRejectedValueOnce(new Error('refused'))
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {})
  onTestFinished(() => logged.mockRestore())

  await notify.saveMemberReminder(me, 'a', dayBefore)
  expect(alarmsOf(app)).toHaveLength(5)
})
