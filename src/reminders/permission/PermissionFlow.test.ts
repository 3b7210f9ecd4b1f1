import { describe, expect, test } from 'vitest'

import type { OperatingSystem } from '@/platform/device/types'
import { startTestApp } from '@/shell/testing/startTestApp'

import { alarmsOf, calendarOf, dayBefore, notificationsOf, setSystemPermission } from '../testing/remindedPhone'
import { PermissionFlow } from './PermissionFlow'

/** A phone that has never been asked, with one reminder that is on. */
async function startUnasked(os: OperatingSystem) {
  const app = await startTestApp({ os, now: '2026-03-10T10:00', history: { periods: ['2026-03-01'] } })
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

  test('a stored refusal keeps the system from being asked, until she uses the link', async () => {
    const { app, notify, shown, visit } = await startUnasked('ios')
    await notify.saveNotifyPermission(false)
    expect(await visit().startCheckPermission()).toBe(false)
    expect(notificationsOf(app).read().permission).toBe('undetermined')

    await visit().authorize()
    expect([shown, notify.hasNotifyPermit()]).toEqual([[], true])
  })

  test('a screen that has not been shown yet stores no refusal that she never gave', async () => {
    const { notify, visit } = await startUnasked('ios')
    const flow = visit()
    await flow.onMounted()
    await flow.onForeground()
    expect(notify.getSetting('notifyPermission')).toBeNull()
  })
})
