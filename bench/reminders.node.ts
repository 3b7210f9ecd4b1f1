/*
 * Measures what the preset reminders cost beside ten years of records: rebuilding them, and
 * logging a weight with them switched on against switched off. Both tests prepare their phones in
 * the same way, and the two phones of the second differ in that one switch.
 */
import { test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { getBuiltInQuickSettings } from '@/reminders/catalogue/BuiltInQuickSettings'
import { startRemindedPhone } from '@/reminders/testing/remindedPhone'
import { tenYears } from '@/shell/testing/tenYears'

import { medianTimes, report } from './harness/figures'

async function startWithPresets(on: boolean) {
  const phone = await startRemindedPhone('android', tenYears())
  const remindTypes = getBuiltInQuickSettings('period').map((preset) => ({ ...preset, on }))
  await phone.notify.saveMemberNotifySetting(phone.me, { on, times: [], remindTypes })
  return phone
}

test('rebuilding reminders', async () => {
  const { notify } = await startWithPresets(true)
  const { rebuild } = await medianTimes({ rebuild: () => notify.resetAllNotifies() })
  report({ name: 'Rebuilding all six preset reminders beside ten years', value: rebuild, unit: 'ms' })
})

test('logging beside reminders', async () => {
  const [reminded, plain] = [await startWithPresets(true), await startWithPresets(false)]
  let count = 0
  const log = async ({ app }: typeof plain) => {
    // Both phones draw on one counter, so no call logs on a day used before: if one takes
    // tomorrow, the next call takes the day after.
    const day = DateTimeUtil.addDays(Date.now(), ++count)
    await app.EventService.addEventValue(EventType.Weight, day, { time: day, value: 55 })
    app.EventService.getEventsByDate(day)
    await app.phone.settle()
  }
  const logging = await medianTimes({ reminded: () => log(reminded), plain: () => log(plain) }, 101)
  // The figure is a ratio: 6 ms against 5 ms would just meet the limit of 1.2.
  report({
    name: 'Logging a value with six reminders on, against none',
    value: logging.reminded / logging.plain,
    unit: '×',
    atMost: 1.2,
  })
})
