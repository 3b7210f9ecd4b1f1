import { createHash } from 'node:crypto'

import type { Page } from '@playwright/test'

import type { LockHistoryEntry } from '@/domain/account/lock'
import { newLoginTypeInfo } from '@/domain/account/login'
import { LoginType } from '@/framework/constants'
import { SIGN_IN_STAND_IN_KEY } from '@/platform/sign-in/standIn'
import type { History } from '@/shell/testing/History'

import { expectNoHistory, signInWith, signOut } from './account/steps'
import { expectHome } from './logging/logging'
import { expect, type Phone, test } from './phone'
import { answer, button, dialog, toggle } from './phone/controls'
import { Disk } from './phone/Disk'
import { dot, drawPattern, traceDots } from './phone/pattern'
import { openSettings } from './settings/steps'

const PATTERN = '12369'
const DIGEST = createHash('md5').update(PATTERN).digest('hex')

const locked = (errorCount = 0, settings: History['settings'] = {}): History => ({
  account: {},
  periods: [-2],
  settings: { passLock: { on: true, password: DIGEST, errorCount }, ...settings },
})

const lockScreen = (page: Page) => dialog(page, 'App Lock')
const lockSwitch = (page: Page) => toggle(page, 'App Lock')
const expectMessage = (page: Page, text: string) => expect(page.getByText(text)).toBeVisible()

// `phone.setting` gives every value the type `unknown`.
const logged = async (phone: Phone) =>
  ((await phone.setting('lockActions')) as LockHistoryEntry[]).map(({ key }) => key)

/**
 * Counts the frames after the splash in which the tabs are uncovered. Whatever is out of reach takes no hits,
 * so the cover is known by its colour.
 */
function watchFrames(): void {
  const state = { exposed: 0 }
  Object.assign(globalThis, { frameWatch: state })
  requestAnimationFrame(function look() {
    requestAnimationFrame(look)
    const menu = document.querySelector('[aria-label="Menu"]')
    if (!menu || document.getElementById('splash')?.getAnimations().length === 0) return
    let isCovered = false
    for (let view = menu.parentElement; view; view = view.parentElement) {
      isCovered ||= [...view.children].some((child) => {
        const { backgroundColor, position } = getComputedStyle(child)
        return backgroundColor === 'rgb(248, 249, 251)' && position === 'absolute' && child.clientHeight > 800
      })
    }
    if (!isCovered) state.exposed++
  })
}

const readFrames = (page: Page) => page.evaluate(() => Reflect.get(globalThis, 'frameWatch'))

test('she sets a pattern, opens the application with it, and turns the lock off', async ({ phone }) => {
  const page = await phone.start({ history: { account: {} } })
  await button(page, 'Menu').tap()
  await button(page, /^App Lock.*Not Set/).tap()
  await expectMessage(page, 'No Logs')
  await lockSwitch(page).tap()
  await drawPattern(phone, '13')
  await expectMessage(page, 'Minimum 4 dots required.')
  await drawPattern(phone, '139')
  await drawPattern(phone, '147')
  await expectMessage(page, "Patterns don't match. Try again.")

  const disk = await Disk.of(page)
  await disk.fail('settings_v2')
  await drawPattern(phone, PATTERN)
  await dialog(page, 'Notice').getByRole('button').tap()
  await disk.fail()
  await drawPattern(phone, PATTERN)
  await dialog(page, 'Success').getByRole('button').tap()
  await expect(lockSwitch(page)).toBeChecked()
  expect(await phone.setting('passLock')).toEqual({ on: true, password: DIGEST, errorCount: 0 })

  await phone.restart()
  await traceDots(phone, '147')
  await phone.finger.cancel()
  await drawPattern(phone, '1478')
  await expectMessage(page, 'Incorrect pattern. 4 attempts remaining.')
  await drawPattern(phone, PATTERN)
  await openSettings(page, 'Features')
  await button(page, 'App Lock').tap()

  const nextDisk = await Disk.of(page)
  await nextDisk.fail('settings_v2')
  await lockSwitch(page).tap()
  await button(page, 'OK').tap()
  await dialog(page, 'Notice').getByRole('button').tap()
  await expect(lockSwitch(page)).toBeChecked()
  await nextDisk.fail()
  await lockSwitch(page).tap()
  await dialog(page, 'Close Confirmation').getByRole('button', { name: 'OK' }).tap()
  await expect(page.getByText(/^(Turn|Set or).* App Lock$/)).toHaveText([/Off/, /Change/, /On/])
})

test('no key, screen or prompt leads round the lock, and no frame shows the tabs', async ({ phone }) => {
  const history = locked(0, { scAcceptState: { privacyVersion: '1.0.0' } })
  const page = await phone.start({ history })
  await page.addInitScript(watchFrames)
  await phone.restart()

  await phone.pressBack()
  await page.evaluate(() => globalThis.history.back())
  for (let press = 0; press < 4; press++) {
    await page.keyboard.press('Tab')
    expect(['Forgot?', 'BODY']).toContain(
      await page.evaluate(() =>
        document.activeElement === document.body ? 'BODY' : document.activeElement?.textContent,
      ),
    )
  }
  await phone.open('Notes')
  await expect(page.getByRole('dialog')).toHaveText([/Draw Lock/])

  await button(page, 'Forgot?').tap()
  await expect(page.getByRole('timer')).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await button(page, 'Back').tap()
  await expect(page.getByRole('timer')).toHaveCount(0)
  await expect(page.getByRole('dialog')).toHaveText([/Draw Lock/])
  await phone.open('PasswordRelogin')
  await expect(lockScreen(page)).toBeHidden()
  await phone.open('SettingIndex')
  await expect(lockScreen(page)).toBeVisible()
  expect(await readFrames(page)).toEqual({ exposed: 0 })

  await drawPattern(phone, PATTERN)
  await expect.poll(async () => (await readFrames(page)).exposed).toBeGreaterThan(0)
})

test('the prompts wait for the lock, and then come one at a time', async ({ phone }) => {
  const history = locked(0, { scAcceptState: { privacyVersion: '1.0.0' }, backupAlertTimes: {} })
  const page = await phone.start({ history })
  await expect(lockScreen(page)).toBeVisible()
  await phone.jumpTo('2026-03-15T10:05')
  await expect(page.getByRole('dialog')).toHaveText([/Draw Lock/])
  await phone.restart()

  await drawPattern(phone, PATTERN)
  await expect(page.getByRole('dialog')).toHaveText([/Privacy Policy Updated/])
  await button(page, 'Later').tap()
  await expect(page.getByRole('dialog')).toHaveText([/^Backup/])
})

test('the offer to import, made as the setup ends, waits for the lock', async ({ phone }) => {
  const page = await phone.start({ history: locked(0, { initSetting: {} }) })
  await phone.open('Index', { showImageImportTip: true })
  await expect(button(page, 'Menu')).toBeAttached()
  // Waits, on the page's own clock, until the tip would have opened.
  await page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 600)))
  await expect(page.getByRole('dialog')).toHaveText([/Draw Lock/])

  await drawPattern(phone, PATTERN)
  await expect(page.getByRole('dialog')).toHaveText([/^Import Past Periods/])
})

test('killed on the way round the lock, it starts locked, and her wrong drawing still counts', async ({ phone }) => {
  const page = await phone.start({ history: locked(), killable: true })
  const disk = await Disk.of(page)
  await drawPattern(phone, '1478')
  await button(page, 'Forgot?').tap()
  await expect(page.getByRole('timer')).toBeVisible()
  await disk.idle()
  await phone.kill()

  await expect(lockScreen(await phone.restart())).toBeVisible()
  await drawPattern(phone, '1478')
  await expectMessage(phone.page, 'Incorrect pattern. 3 attempts remaining.')
})

test('the lock that she signs in for waits until the phone knows her account', async ({ phone }) => {
  const page = await phone.start({ history: {} })
  const reconnect = phone.network.drop('pullSyncRecords')
  await phone.open('PasswordSetting')
  await lockSwitch(page).tap()
  await answer(page, 'Notice', 'Sign In')
  await signInWith(page, 'WeChat')
  await answer(page, 'the data of your account could not be loaded yet')
  await button(page, 'Back').tap()
  await lockSwitch(page).tap()
  await answer(page, 'the data of your account could not be loaded yet')
  await expect(lockSwitch(page)).not.toBeChecked()

  reconnect()
  const release = phone.network.hold('pullSyncRecords')
  await lockSwitch(page).tap()
  await phone.pressBack()
  await expectHome(page)
  release()
  await answer(page, 'No cloud history found')
  // She has gone on to something else.
  await expect(dot(phone, '1')).toHaveCount(0)

  await phone.open('PasswordSetting')
  await lockSwitch(page).tap()
  await drawPattern(phone, PATTERN)
  await drawPattern(phone, PATTERN)
  await answer(page, 'App lock saved')
  await expect(lockSwitch(page)).toBeChecked()
})

test('a sign-in raises the lock over the open drawer, and what she signed in for waits behind it', async ({
  phone,
}) => {
  const page = await phone.start({ history: locked() })
  await expectNoHistory(page)
  await drawPattern(phone, PATTERN)
  await phone.open('UserInfoIndex')
  await signOut(page)
  await phone.pressBack()
  await button(page, 'Menu').tap()
  await button(page, /^Invite Friends/).tap()
  await dialog(page, 'Notice').getByRole('button').last().tap()
  await signInWith(page, 'WeChat')

  await expect(lockScreen(page)).toBeVisible()
  await expect(page.getByText('Logged In')).toHaveCount(0)
  await phone.pressBack()
  await expect(page.getByRole('dialog')).toHaveText([/Draw Lock/])
  expect(phone.network.sent('fetchInviteCode')).toEqual([])

  await drawPattern(phone, PATTERN)
  await expect(page.getByRole('dialog')).toHaveText([/^General/, /Invite/])
})

test('five wrong drawings on a stuck disk shut her out, until she has waited and signed in', async ({ phone }) => {
  const page = await phone.start({ history: locked() })
  const disk = await Disk.of(page)
  await disk.hold()
  for (let drawing = 0; drawing < 5; drawing++) await drawPattern(phone, '17')
  await expectMessage(page, 'All unlock attempts failed')
  await disk.release()
  await expect.poll(() => phone.setting('passLock')).toMatchObject({ errorCount: 5 })

  await phone.restart()
  await phone.pressBack()
  await button(page, 'Login to Unlock').tap()
  await expect(page.getByRole('timer')).toBeVisible()
  await phone.jumpTo('2026-03-15T10:09')
  await expect(page.getByRole('timer')).toHaveText(/^(0Minutes|1Minute)\d/)
  await phone.pressBack()
  await button(page, 'Login to Unlock').tap()
  await expect(page.getByRole('timer')).toHaveText([/^(9|10)Minutes/])
  const shown = await page.getByRole('timer').innerText()
  // The phone puts its clock right.
  await phone.jumpTo('2026-03-15T08:00')
  await expect(page.getByRole('timer')).not.toHaveText(shown, { useInnerText: true })
  await expect(page.getByRole('timer')).toHaveText([/^(9|10)Minutes/])
  await phone.jumpTo('2026-03-15T10:21')

  phone.network.refuse('updateLoginInfo', 'busy', { times: 1 })
  await button(page, 'Sign in with WeChat').tap()
  await dialog(page, 'Login Failed').getByRole('button').tap()
  await button(page, 'Sign in with WeChat').tap()
  await expectMessage(page, 'Logged in. Please reset your app lock.')
  await dialog(page, 'Notice').getByRole('button', { name: 'OK' }).tap()
  await drawPattern(phone, '1478')
  await drawPattern(phone, '1478')
  await dialog(page, 'Success').getByRole('button').tap()
  await button(page, 'Menu').tap()
  expect(await logged(phone)).toEqual(['lock', 'relogin', 'on', 'change'])
})

async function waitToSignIn(page: Page, phone: Phone, until: string) {
  await button(page, 'Forgot?').tap()
  await expect(page.getByRole('timer')).toBeVisible()
  await phone.jumpTo(until)
}

test('she who goes back to her pattern before the sign-in has ended still reads how it did', async ({ phone }) => {
  const page = await phone.start({ history: locked() })
  await waitToSignIn(page, phone, '2026-03-15T10:12')
  const release = phone.network.hold('updateLoginInfo')
  await button(page, 'Sign in with WeChat').tap()
  await phone.pressBack()
  await expect(lockScreen(page)).toBeVisible()
  release()
  await answer(page, 'Logged in. Please reset your app lock.')
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test('a stranger who signs in gets an empty account, and none of her records', async ({ phone }) => {
  const page = await phone.start({ history: locked(), standIns: { [SIGN_IN_STAND_IN_KEY]: { account: 'mallory' } } })
  await expect(button(page, /^14 March/)).toHaveAccessibleName(/Period/)
  const her = await phone.setting('userId')
  await waitToSignIn(page, phone, '2026-03-15T10:12')
  await button(page, 'Sign in with WeChat').tap()
  await expectMessage(page, 'to a different account than before')
  await button(page, 'Ignore').tap()
  await expect(button(page, /^14 March/)).not.toHaveAccessibleName(/Period/)
  await expect(dialog(page, 'No cloud history found')).toBeVisible()
  expect(await phone.setting('userId')).not.toBe(her)
})

test('records that she has kept from a deleted account open to her sign-in, and to no other', async ({ phone }) => {
  const page = await phone.start({
    history: locked(0, { accountEnd: 'told' }),
    standIns: { [SIGN_IN_STAND_IN_KEY]: { account: 'mallory' } },
  })
  await expectNoHistory(page)
  phone.server.database.run('delete from accounts')
  await waitToSignIn(page, phone, '2026-03-15T10:12')
  await button(page, 'Sign in with WeChat').tap()
  await button(page, 'Ignore').tap()
  await phone.open('UserInfoIndex')
  await button(page, 'Logout').tap()
  await answer(page, 'Logout Confirm')
  await expect(lockScreen(page)).toBeVisible()

  await page.evaluate((key) => localStorage.setItem(key, '{"outcome":"succeed","signIns":1}'), SIGN_IN_STAND_IN_KEY)
  await waitToSignIn(page, phone, '2026-03-15T10:24')
  await button(page, 'Sign in with WeChat').tap()
  await answer(page, 'Switch Account', 'Merge')
  await expectMessage(page, 'Logged in. Please reset your app lock.')
  await button(page, 'Ignore').tap()
  await phone.open('Index')
  await expect(button(page, /^14 March/)).toHaveAccessibleName(/Period/)
})

test('she who signed in by e-mail gets in by it', async ({ phone }) => {
  const email = { ...newLoginTypeInfo(LoginType.Email), isLogin: true, userInfo: { email: 'ada@example.com' } }
  const page = await phone.start({ history: locked(0, { accountEnd: 'told', loginTypeInfo: { email } }) })
  await expectNoHistory(page)
  phone.server.database.run('delete from accounts')
  await waitToSignIn(page, phone, '2026-03-15T10:12')
  await button(page, 'Sign in with Email').tap()
  await page.getByLabel('Email Address').fill('ada@example.com')
  await button(page, 'Sign in with Email').tap()
  await answer(page, 'Please input password')
  await page.getByLabel('Password').fill('open sesame')
  await page.getByLabel('Password').press('Enter')
  await answer(page, 'Switch Account', 'Merge')
  await button(page, 'Ignore').tap()
  await expect(button(page, /^14 March/)).toHaveAccessibleName(/Period/)
})

test('six taps ask the server, whose grant leads to the switch', async ({ phone }) => {
  const page = await phone.start({ history: locked(5) })
  phone.server.unlocks.grant(Number(await phone.setting('userId')))
  await button(page, 'Login to Unlock').tap()
  for (let tap = 0; tap < 6; tap++) await button(page, /^Too many incorrect patterns/).tap()
  await dialog(page, 'Unlock Successful').getByRole('button').tap()
  await expect(lockSwitch(page)).toBeChecked()
  await expectMessage(page, 'Force Unlock')
  expect(phone.network.sent('shouldForceUnlock')).toHaveLength(1)
})
