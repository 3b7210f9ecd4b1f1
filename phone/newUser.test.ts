/*
 * Plays whole tasks on a simulated phone by tapping what is on the screen, then checks the screen,
 * the database rows or what the system's modules received. Each test starts its own phone, while
 * the steps within a test build on each other and must keep their order. The expected dates count
 * from 15 March 2026, which is the phone's today.
 */
import { expect, test } from 'vitest'

import { SYSTEMS } from './bundle/build'
import { announced } from './modules/accessibility'
import { calendar } from './modules/calendar'
import { notifications } from './modules/notifications'
import { startPhone } from './NativePhone'
import { textOf } from './screen/View'

test.for(SYSTEMS)('%s: a new user sets up, starts a period and logs a value, and finds both again', async (os) => {
  const phone = await startPhone({ os, size: 'small' })
  // The index tells the four screens left by Next apart in the names of the checks.
  for (const [step, name] of [
    'Start Setup',
    'Next',
    'Next',
    'Next',
    'Skip',
    'Next',
    'Get Started',
    'Not Now',
  ].entries()) {
    await phone.check(`Setup ${step}`)
    await phone.tap(name)
  }
  await phone.tap(/^(Start|Period Starts)$/)
  await phone.tap('Status')
  await phone.tap('Mild')

  // After this, the checks rest on what was stored, not on what the running application
  // remembered.
  await phone.restart()
  await phone.check('After a new start')
  expect(phone.all('button', /^15 March, Today, Period/)).toHaveLength(1)
  expect(phone.all('button', 'Cramps, Mild')).toHaveLength(1)
  expect(phone.kit.rows('periods_v2')).toContainEqual(expect.objectContaining({ begin_date: '2026-03-15' }))
})

test('the setup starts her period on the day that the wheel shows, though it was too busy to draw it', async () => {
  const phone = await startPhone()
  for (const name of ['Start Setup', 'Next', 'Next', 'Next']) await phone.tap(name)
  // Next is handed over with the drag, so that the setup moves on before the wheel has caught up.
  await phone.drag(phone.all('adjustable', 'Day')[0]!, { y: 102 }, { thenTap: 'Next' })
  for (const name of ['Next', 'Get Started']) await phone.tap(name)
  expect(phone.kit.rows('periods_v2')).toMatchObject([{ begin_date: '2026-03-13' }])
})

test.for(SYSTEMS)('%s: a reminder that she switches on reaches the system', async (os) => {
  // The period began on 11 March. A cycle of 28 days leads to 8 April, and the day before is 7
  // April.
  const phone = await startPhone({ os, history: { periods: [-4] } })
  await phone.open('SettingIndex', { tabKey: 'NotifySetting' })
  if (os === 'android') await phone.tap('Continue')
  await phone.tap(phone.all('switch', /^Period 1 Day Prior/)[0]!)

  // Without a zone the text is read as local time, so the expectation holds in whatever zone the
  // test runs.
  const startDate = new Date('2026-04-07T09:00').toISOString()
  if (os === 'android') expect(phone.kept(calendar).events[0]).toMatchObject({ startDate })
  // By the clock of wherever she then is.
  else expect(phone.kept(notifications).scheduled[0]?.trigger).toMatchObject({ month: 4, day: 7, hour: 9, minute: 0 })
})

test.for(SYSTEMS)('%s: the dialogs of the reminder editor, on a small phone', async (os) => {
  const phone = await startPhone({ os, size: 'small', history: {} })
  await phone.open('SettingIndex', { tabKey: 'NotifySetting' })
  if (os === 'android') await phone.tap('Continue')
  await phone.tap(/^Period 1 Day Prior/)

  for (const row of [/^Date/, /^Reminder Content/]) {
    await phone.tap(row)
    // Drops the caret of the pattern: the first check is named "Reminder Date".
    await phone.check(`Reminder ${row.source.slice(1)}`)
    await phone.tap('Cancel')
  }
})

test('an error is read out', async () => {
  const phone = await startPhone({ history: {} })
  await phone.open('AddMember')
  await phone.tap('Next')
  // Exactly one announcement, with the text of the first alert on the screen.
  expect(phone.kept(announced)).toEqual([phone.all('alert').map(textOf)[0]])

  await phone.type('Nickname', 'Mia')
  await phone.tap('Next')
  expect(phone.route).toBe('SetupSteps')
})
