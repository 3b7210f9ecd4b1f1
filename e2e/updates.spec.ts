/*
 * Checks how the application offers an update or a move to a new application, and what becomes of
 * that dialog when she refuses it, leaves it or has the lock in front. The server's storefront
 * holds the offer; a test sets it and then starts or restarts the phone, because that is when the
 * offer is picked up. The helpers find a dialog by its title, so pressing a button in it also
 * proves that it is there.
 */
import { createHash } from 'node:crypto'

import { EventType } from '@/domain/events/EventType'
import { LINKS_STAND_IN_KEY } from '@/platform/links/standIn'

import { expect, type Phone, test } from './phone'
import { button } from './phone/controls'
import { dot, drawPattern } from './phone/pattern'

const UPDATE = { targetVersion: '5.6.0', title: 'Version 5.6', content: '<b>Faster</b>' }

const dialog = (phone: Phone, name: string) => phone.page.getByRole('dialog', { name })
const press = (phone: Phone, title: string, name: string) => button(dialog(phone, title), name).tap()
/**
 * Only the event is sent; the page does not really go to the background and come back.
 */
const comeToForeground = (phone: Phone) =>
  phone.page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))

test('an optional update leads to the store, and can be skipped', async ({ phone }) => {
  await phone.start({ history: {} })
  phone.server.storefront.update = UPDATE
  await phone.restart()
  // The tags are part of the expected text, so the content must be shown as plain characters and
  // not as markup.
  await expect(dialog(phone, UPDATE.title)).toContainText('<b>Faster</b>')
  await press(phone, UPDATE.title, 'Update')
  await press(phone, 'NOTICE', 'OK')
  await expect
    .poll(() => phone.standIn(LINKS_STAND_IN_KEY))
    .toMatchObject({ opened: [{ url: 'market://details?id=com.harrowdel.tessamoor' }] })

  await phone.restart()
  await press(phone, UPDATE.title, 'Skip This Version')
  await expect.poll(() => phone.setting('newAppCheckState')).toEqual({ skippedUpdateKey: '5.6.0:' })
  await expect(phone.page.getByRole('dialog')).toBeHidden()
})

test('a forced update returns from every way out of it', async ({ phone }) => {
  const page = await phone.start({ history: {}, os: 'ios' })
  // With this address, OK on the notice brings up an alert, and closing the alert must lead back
  // to the forced update.
  phone.server.storefront.update = { ...UPDATE, mode: 'force', updateUrl: 'javascript:alert(1)' }
  await phone.restart()
  const forced = dialog(phone, UPDATE.title)
  // The press waits for the update dialog, so each further call proves that the step before it has
  // brought the dialog back. The dialog is then hidden while the notice is in front.
  const goUpdate = async () => {
    await press(phone, UPDATE.title, 'Update')
    await expect(forced).toBeHidden()
  }

  await press(phone, UPDATE.title, 'Cancel')
  await goUpdate()
  await phone.pressBack()
  await goUpdate()
  await press(phone, 'NOTICE', 'Cancel')
  await goUpdate()
  await press(phone, 'NOTICE', 'OK')
  await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).tap()
  await expect(forced).toBeVisible()

  // This address is accepted: no dialog is left after OK, and the update comes back only when she
  // returns to the foreground.
  phone.server.storefront.update = { ...UPDATE, mode: 'force', updateUrl: 'itms-apps://update' }
  await phone.restart()
  await goUpdate()
  await press(phone, 'NOTICE', 'OK')
  await expect(page.getByRole('dialog')).toBeHidden()
  await comeToForeground(phone)
  await expect(forced).toBeVisible()
})

test('on Android, refusing a forced update ends the application', async ({ phone }) => {
  // The offer is set before the first start, so that start already meets it.
  phone.server.storefront.update = { ...UPDATE, mode: 'force' }
  const page = await phone.start({ history: {} })
  // In a browser the end is a new start.
  await Promise.all([page.waitForEvent('load'), press(phone, UPDATE.title, 'Cancel')])
  // The load event shows that the application started anew; this shows that the new start still
  // insists on the update.
  await expect(dialog(phone, UPDATE.title)).toBeVisible()
})

test('an update waits for the lock, also when the application returns to the foreground', async ({ phone }) => {
  // The setting holds the MD5 digest of the dots in the order they are drawn. It must match the
  // pattern drawn at the end of the test, or the lock would stay.
  const passLock = { on: true, password: createHash('md5').update('12369').digest('hex'), errorCount: 0 }
  const page = await phone.start({ history: { account: {}, settings: { passLock } } })
  await expect.poll(() => phone.network.sent('checkNewAppInfo')).toHaveLength(1)
  phone.server.storefront.update = { ...UPDATE, mode: 'force' }
  // The wait begins before the restart so that the response cannot slip past. It is awaited before
  // the lock is checked, since the dialog would otherwise be absent merely because no answer had
  // come.
  const answered = page.waitForResponse(/checkAppUpdate/)
  await phone.restart()
  await answered
  await comeToForeground(phone)
  await expect(dot(phone, '5')).toBeVisible()
  await expect(dialog(phone, UPDATE.title)).toBeHidden()
  await drawPattern(phone, '12369')
  await expect(dialog(phone, UPDATE.title)).toBeVisible()
})

test('the move to a new application signs her in, syncs, and outlasts the change of her tabs', async ({ phone }) => {
  const account = { sync: true }
  await phone.start({
    // A period would bring up the backup reminder, if sync were slow to come on after the sign-in.
    history: { events: [{ day: -1, event: EventType.Weight, value: 55 }] },
    standIns: { [LINKS_STAND_IN_KEY]: { packages: ['com.xiaomi.market'] } },
  })
  const other = await phone.another({ history: { account, settings: { hideDiscoveryTab: true } } })
  // The account's data must have left the other phone before the first one joins it, as the merge
  // and the hidden tab at the end depend on it.
  await expect.poll(() => other.network.sent('pushSyncRecords'), { timeout: 20_000 }).not.toEqual([])
  phone.server.storefront.newApp = { appName: 'Tessamoor Next', packageName: 'com.harrowdel.next', appId: '41' }
  phone.server.storefront.linkType = 'StoreHome'
  const page = await phone.restart()

  await press(phone, 'A New App Is Here', 'OK')
  // The first attempt fails once, and Retry leads back to the question, which has to be confirmed
  // again.
  phone.network.drop('updateLoginInfo', { times: 1 })
  await press(phone, 'Sign In and Sync', 'OK')
  await press(phone, 'Sync failed', 'Retry')
  await press(phone, 'Sign In and Sync', 'OK')
  await page.getByRole('button', { name: 'Merge', exact: true }).tap()
  await expect(dialog(phone, 'Sync complete')).toBeVisible({ timeout: 20_000 })
  await other.restart()
  // The weight recorded on the first phone arrives on the other, so the merge has also sent her
  // own data up.
  await expect.poll(() => other.rows('events_v2'), { timeout: 20_000 }).toHaveLength(1)

  await press(phone, 'Sync complete', 'OK')
  await expect(dialog(phone, 'NOTICE')).toContainText('Tessamoor Next')
  await press(phone, 'NOTICE', 'Cancel')
  // The other phone's setting has arrived and taken the Discovery tab away, while the dialogs
  // stayed up until she closed them.
  await expect(page.getByRole('tab', { name: 'Me', exact: true })).toBeVisible()
  await expect(page.getByRole('tab', { name: 'Discovery' })).toBeHidden()
})
