import { describe, expect, test } from 'vitest'

import type { OperatingSystem } from '@/platform/device/types'
import type { History } from '@/shell/testing/History'
import { startTestApp } from '@/shell/testing/startTestApp'
import { TestPhone } from '@/shell/testing/TestPhone'

import { alarmsOf, calendarOf, dayBefore, notificationsOf, setSystemPermission } from '../testing/remindedPhone'
import { PermissionFlow } from './PermissionFlow'

/** A phone that has never been asked, with one reminder that is on. */
async function startUnasked(os: OperatingSystem, settings: History['settings'] = {}, phone = new TestPhone({ os })) {
  const app = await startTestApp({ phone, now: '2026-03-10T10:00', history: { periods: ['2026-03-01'], settings } })
  await app.NotifyService.saveMemberReminder(app.MemberService.getCurMemberKey(), 'a', dayBefore)
  const shown: string[] = []

  /** A visit of the screen, in which she gives the consent dialog these answers. */
  const visit = (...consents: (boolean | undefined)[]) =>
    new PermissionFlow(app.NotifyService, {
      async askConsent() {
        shown.push('consent')
        return consents.shift()
      },
      offerSystemSettings: () => shown.push('settings'),
      onChecked() {},
    })
  return { app, notify: app.NotifyService, shown, visit }
}

describe('on Android', () => {
  test('her consent comes before the system is asked, and a grant delivers what is on', async () => {
    const { app, shown, visit } = await startUnasked('android')
    expect(await visit(true).startCheckPermission()).toBe(true)
    expect(alarmsOf(app)).toHaveLength(6)

    expect(await visit().startCheckPermission()).toBe(true)
    expect(shown).toEqual(['consent'])
  })

  test('a question closed without an answer stores no consent and asks nobody', async () => {
    const { app, notify, visit } = await startUnasked('android')
    expect(await visit(undefined).startCheckPermission()).toBeUndefined()
    expect(notify.getSetting('calendarPermit')).toBeNull()
    expect(calendarOf(app).read().permission).toBe('undetermined')
  })

  test('after "Ignore" only the link asks again, whatever the system allows', async () => {
    const { app, notify, shown, visit } = await startUnasked('android')
    await visit(false).startCheckPermission()
    setSystemPermission(app, 'authorized')

    const later = visit(true)
    await later.onMounted()
    expect(await later.startCheckPermission()).toBe(false)
    expect([shown, notify.hasNotifyPermit(), alarmsOf(app)]).toEqual([['consent'], false, []])

    await later.authorize()
    expect(alarmsOf(app)).toHaveLength(6)
  })

  test('the link asks the system again, and leads to the settings once the system no longer asks', async () => {
    const { app, shown, visit } = await startUnasked('android')
    calendarOf(app).write({ answer: 'denied' })
    const flow = visit(true)
    expect(await flow.startCheckPermission()).toBe(false)
    await flow.authorize()
    expect(shown).toEqual(['consent'])

    calendarOf(app).write({ answer: 'restricted' })
    await flow.authorize()
    expect(shown).toEqual(['consent', 'settings'])
  })
})

describe('on iOS', () => {
  test('after a refusal the link leads to the settings, and coming back from them is enough', async () => {
    const { app, shown, visit } = await startUnasked('ios')
    notificationsOf(app).write({ answer: 'denied' })
    const flow = visit()
    expect(await flow.startCheckPermission()).toBe(false)
    await flow.authorize()
    expect(shown).toEqual(['settings'])

    setSystemPermission(app, 'authorized')
    await flow.onForeground()
    expect(alarmsOf(app)).toHaveLength(6)
  })

  test('a screen that has not been shown yet stores no refusal that she never gave', async () => {
    const { notify, visit } = await startUnasked('ios')
    const flow = visit()
    await flow.onMounted()
    await flow.onForeground()
    expect(notify.getSetting('notifyPermission')).toBeNull()
  })
})

// What is stored may be that of another phone, or from before the system forgot its answers.
const STORED = [null, true, false]
describe.each([
  { os: 'ios', system: ['undetermined', 'authorized', 'denied'] },
  { os: 'android', system: ['undetermined', 'authorized', 'denied', 'restricted'] },
] as const)('on $os, whoever wants reminders gets them', ({ os, system }) => {
  const cases = system.flatMap((permission) =>
    STORED.flatMap((answer) => STORED.map((consent) => ({ permission, answer, consent }))),
  )
  test.each(cases)('system $permission, stored $answer, consent $consent', async ({ permission, answer, consent }) => {
    const phone = new TestPhone({ os })
    const settings = {
      notifyPermission: answer === null ? null : { hasPermission: answer },
      calendarPermit: consent === null ? null : { time: 0, permited: consent },
    }
    calendarOf({ phone }).write({ permission })
    if (permission !== 'restricted') notificationsOf({ phone }).write({ permission })
    const { notify, shown, visit } = await startUnasked(os, settings, phone)

    const flow = visit(true, true)
    await flow.onMounted()
    await flow.startCheckPermission()
    for (let taps = 0; taps < 2 && !notify.hasNotifyPermit() && !shown.includes('settings'); taps++) {
      await flow.authorize()
    }
    // The system's settings have no row for what it was never asked.
    expect(shown.includes('settings')).toBe(permission === (os === 'ios' ? 'denied' : 'restricted'))
    if (shown.includes('settings')) {
      setSystemPermission({ phone }, 'authorized')
      await flow.onForeground()
    }
    expect(notify.hasNotifyPermit()).toBe(true)
    expect(await notify.notificationManager.justCheckPermissions()).toBe(true)
  })
})
