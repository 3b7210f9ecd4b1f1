import type { Page } from '@playwright/test'

import { Caller } from '../server/testing/Caller'
import { expect, test } from './phone'
import { button, tap } from './phone/controls'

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
