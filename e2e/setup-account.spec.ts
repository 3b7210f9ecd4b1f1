import type { Page } from '@playwright/test'

import { Caller } from '../server/testing/Caller'
import { expectSignedIn, openAccount, signInWith } from './account/steps'
import { expect, test } from './phone'
import { inTime } from './phone/clock'
import { answer, button, tap } from './phone/controls'
import { turnWheel } from './phone/wheels'

async function chooseMode(page: Page, name: RegExp) {
  await tap(page, 'Start Setup')
  await page.getByRole('radio', { name }).tap()
  await tap(page, 'Next')
}

async function signIn(page: Page) {
  await page.getByRole('checkbox').tap({ position: { x: 4, y: 12 } })
  await tap(page, 'Sign in with WeChat', 'OK')
}

test("with a friend's code she comes from an empty phone to that friend's calendar", async ({ phone }) => {
  await phone.start({ history: { name: 'Ada', periods: [-3], account: { sync: true } } })
  const pushedPeriod = () =>
    phone.network.sent('pushSyncRecords').findLast(({ records }) => records?.includes('beginDate'))
  await expect.poll(pushedPeriod).toBeDefined()
  const owner = new Caller(phone.server, 'ada')
  const { inviteCode } = await owner.call<{ inviteCode: { inviteCode: string } }>('fetchInviteCode', {
    memberKey: pushedPeriod()?.streamKey,
  })

  const friend = await phone.another({ query: { account: 'bea' } })
  const { page } = friend
  await chooseMode(page, /Partner Mode/)
  await page.getByRole('textbox').fill('nope')
  const release = friend.network.hold('searchMemberInvite')
  await tap(page, 'Next')
  await expect(page.getByRole('progressbar')).toBeVisible()
  release()
  await expect(page.getByRole('alert')).toContainText(/code/i)
  await page.getByRole('textbox').fill(inviteCode.inviteCode.toLowerCase())
  await tap(page, 'Next', 'OK', 'Next')
  await expect(page.getByRole('dialog')).toContainText('Please log in first')
  await tap(page, 'OK')
  await signIn(page)

  await expect(button(page, 'Get Started')).toBeVisible()
  await friend.pressBack()
  await expect(page.getByText('2/2')).toBeVisible()
  await tap(page, 'Next', 'Get Started')
  await expect(page.getByRole('tab', { name: 'Statistics' })).toBeVisible()
  await expect
    .poll(() => friend.rows('periods_v2'))
    .toMatchObject([{ member_key: await friend.setting('curMemberKey') }])
})

test('she restores an old backup in the setup, also after a restart halfway', async ({ phone }) => {
  const page = await phone.start({ query: { account: 'backup' } })
  phone.network.refuse('getBackupData', 'busy', { times: 1 })
  await chooseMode(page, /restore|recover/i)
  const release = phone.network.hold('getBackupInfos')
  await signIn(page)
  await expect(button(page, 'Next')).toBeDisabled()
  await expect(page.getByRole('progressbar')).toBeVisible()
  release()
  await page.getByRole('radio', { name: 'Sample-Phone 2' }).tap()
  await tap(page, 'Next')
  await expect(page.getByText('busy')).toBeVisible()
  await tap(page, 'Try Again')
  await expect(page.getByRole('radio', { name: 'Sample-Phone 2' })).toBeVisible()

  await phone.restart()
  await chooseMode(page, /restore|recover/i)
  await page.getByRole('radio', { name: 'Sample-Phone 2' }).tap()
  await tap(page, 'Next')
  await expect(page.getByText('Recovered 24 items')).toBeVisible()
  expect(await phone.rows('periods_v2')).toHaveLength(6)
  await tap(page, 'Next', 'Get Started')
  await expect(page.getByRole('tab', { name: 'Statistics' })).toBeVisible()
})

test('skipping a setup that was cut short after the sign-in leaves her own settings alone', async ({ phone }) => {
  const page = await phone.start({
    history: { setting: { periodDays: 35 }, account: {}, settings: { initSetting: {} } },
  })
  await tap(page, 'Skip Setup')
  await expect(page.getByRole('tab', { name: 'Statistics' })).toBeVisible()
  expect(await phone.rows('members_v2')).toMatchObject([{ setting: expect.stringContaining('"periodDays":35') }])
})

test('a newcomer keeps her answers in the account that she opens before her first record', async ({ phone }) => {
  const page = await phone.start()
  await tap(page, 'Start Setup', 'Next')
  await turnWheel(page, 'Tens', '3')
  await tap(page, 'Next', 'Next')
  await page.getByRole('checkbox', { name: 'Not Sure' }).tap()
  await tap(page, 'Next', 'Next', 'Get Started', 'Not Now')
  await openAccount(page)
  await signInWith(page, 'WeChat')
  await expectSignedIn(page)
  expect(await phone.rows('members_v2')).toMatchObject([{ setting: expect.stringContaining('"periodDays":38') }])
})

test('a new phone on which she only taps through the setup adds no period to her account', async ({ phone }) => {
  const begins = ['2026-02-01', '2026-03-01']
  await phone.start({ history: { account: { sync: true }, periods: begins } })
  await expect.poll(() => phone.server.records.streamsOf(1001), inTime).toHaveLength(2)
  const other = await phone.another()
  const { page } = other
  const begun = 'select begin_date from periods_v2 where status = 1 order by begin_date'
  await tap(page, 'Start Setup', 'Next', 'Next', 'Next', 'Next', 'Next', 'Get Started', 'Not Now')
  expect(await other.query(begun)).toEqual([{ begin_date: '2026-03-15' }])

  await openAccount(page)
  await signInWith(page, 'WeChat')
  await answer(page, 'Do you want to merge', 'Merge')
  await expect.poll(() => other.query(begun), inTime).toEqual(begins.map((begin_date) => ({ begin_date })))
})
