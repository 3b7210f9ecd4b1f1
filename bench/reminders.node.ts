import { test } from 'vitest'

import { getBuiltInQuickSettings } from '@/reminders/catalogue/BuiltInQuickSettings'
import { startRemindedPhone } from '@/reminders/testing/remindedPhone'
import { tenYears } from '@/shell/testing/tenYears'

import { medianTimes, report } from './harness/figures'

test('rebuilding reminders', async () => {
  const { notify, me } = await startRemindedPhone('android', tenYears())
  const remindTypes = getBuiltInQuickSettings('period').map((preset) => ({ ...preset, on: true }))
  await notify.saveMemberNotifySetting(me, { on: true, times: [], remindTypes })

  const { rebuild } = await medianTimes({ rebuild: () => notify.resetMemberNotify(me) })
  report({ name: 'Rebuilding all six preset reminders beside ten years', value: rebuild, unit: 'ms' })
})
