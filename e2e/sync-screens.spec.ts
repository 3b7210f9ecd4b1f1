/*
 * Drives the sync and old-backup screens in a browser page, through a fixture that seeds a phone's
 * history, steers its network and reads back what it stored. Several tests catch one named
 * request, check the screen while that request is unanswered or has failed, then let it through or
 * try again. The functions that hold and drop return end the disturbance, so checks before that
 * call see the unfinished state and checks after it see the outcome. The network is set up before
 * the tap that sends the request, or the answer could come before the check.
 */
import { expectSignedIn, openAccount, signInWith } from './account/steps'
import { expect, test } from './phone'
import { answer, button } from './phone/controls'

test('the reminder leads her to sync, whose screen follows it through a failure; Home says when it is done', async ({
  phone,
}) => {
  const page = await phone.start({ history: { account: {}, periods: [-60, -30], settings: { backupAlertTimes: {} } } })
  const reminder = page.getByRole('dialog', { name: 'Backup' })
  await expect(reminder).toContainText('2')
  await reminder.getByRole('button', { name: 'OK' }).tap()
  await expect(page.getByText('Disabled')).toBeVisible()

  // With the pull held, the round cannot end, so the progress on the sync screen and the message
  // on Home can be checked without a race.
  const release = phone.network.hold('pullSyncRecords')
  await page.getByRole('switch', { name: 'Enable data sync' }).tap()
  await expect(page.getByText('Elapsed')).toBeVisible()
  await phone.pressBack()
  await expect(page.getByText('Syncing your data…')).toBeVisible()
  await expect(page.getByRole('button', { name: 'Backup tip' })).toBeHidden()
  // She leaves Home before the release, so the sync ends while another tab is in front.
  await page.getByRole('tab', { name: 'Statistics' }).tap()
  release()
  // The stored time is the sign that the round has ended. Without this wait the next check would
  // pass merely because the sync was still running.
  await expect.poll(() => phone.setting('syncState')).toMatchObject({ lastSyncTime: expect.any(Number) })
  // A count of zero is stricter than being hidden: the message may not exist anywhere in the page,
  // not even on a tab that lies behind.
  await expect(page.getByText('Your data is synced!')).toHaveCount(0)
  await page.getByRole('tab', { name: 'Quorvane' }).tap()
  await expect(page.getByText('Your data is synced!')).toBeVisible()
  await page.getByRole('tab', { name: 'Calendar' }).tap()
  await expect(page.getByText('Your data is synced!')).toBeHidden()

  await page.getByRole('button', { name: 'Data Sync' }).tap()
  await expect(page.getByText('Sync complete')).toBeVisible()
  await page.getByRole('switch', { name: 'Enable data sync' }).tap()
  await expect(page.getByText('Disabled')).toBeVisible()
  // The refusal is set while sync is off, so it meets the round that switching on again starts.
  // The server's own words must then show on the screen.
  phone.network.refuse('pullSyncRecords', 'closed for repairs')
  await page.getByRole('switch', { name: 'Enable data sync' }).tap()
  await answer(page, 'Sync is on, but this round failed')
  await expect(page.getByText('closed for repairs')).toBeVisible()
})

test('the pill folds, keeps the place she drags it to, and leads to the sign-in', async ({ phone }) => {
  const page = await phone.start({ history: { periods: [-60, -30] } })
  const handle = page.getByRole('button', { name: 'Backup tip' })
  await handle.tap()
  await expect(handle).toHaveAttribute('aria-expanded', 'false')
  await handle.tap()
  // The second tap has unfolded the pill again, and the stored closing time is back at 0.
  await expect.poll(() => phone.setting('backupTipsCloseTime')).toBe(0)
  const link = page.getByRole('button', { name: 'Sync Data' })
  // A trial tap does all of Playwright's waiting, such as for the link to stop moving, but does
  // not touch it. The drag then starts from where the link has come to rest.
  await link.tap({ trial: true })
  await phone.finger.drag(link, { by: { y: 8 } })
  await expect.poll(() => phone.setting('backupTipOffset')).toBeGreaterThan(0)
  // The first drag went 8 down, so 100 up would bring the offset to about -92. The stored -50
  // shows that the pill stops at a limit.
  await phone.finger.drag(link, { by: { y: -100 } })
  await expect.poll(() => phone.setting('backupTipOffset')).toBe(-50)

  await link.tap()
  await expect(page.getByRole('dialog', { name: 'Not Logged In' })).toBeVisible()
})

// The loop registers one test for each size. The width in the title keeps the titles apart, as
// Playwright refuses two tests of the same name in a file.
for (const size of [
  { width: 390, height: 844 },
  { width: 320, height: 568 },
]) {
  test(`at rest the pill covers neither the weekdays nor her status, ${size.width} wide`, async ({ phone }) => {
    const page = await phone.start({ history: { periods: [-50, -20] }, ...size })
    const pill = (await page.getByRole('button', { name: 'Backup tip' }).boundingBox())!
    for (const text of ['SUN', /^In \d+ Days$/]) {
      const { y, height } = (await page.getByText(text, { exact: true }).boundingBox())!
      // Of the two gaps, text below pill and text above pill, the larger counts; it is negative
      // only if they overlap in height. With a pill from 100 to 140, a text from 150 to 170 gives
      // max(10, -70) = 10 and passes, while one from 130 to 150 gives max(-10, -50) = -10 and
      // fails. Sideways distance is not considered.
      expect(Math.max(y - pill.y - pill.height, pill.y - y - height), `${text}`).toBeGreaterThanOrEqual(0)
    }
  })
}

test('a new phone of an account that has old backups alone leads her to them, once the sign-in has ended', async ({
  phone,
}) => {
  const page = await phone.start({ history: {}, query: { account: 'backup' } })
  // The slow answer stretches the sign-in, so a dialog that came too early would appear while the
  // progress bar is still there.
  phone.network.delay('queryReviewStatus', 2000)
  await openAccount(page)
  await signInWith(page, 'WeChat')
  await expect(page.getByText('holds backups of an earlier version')).toBeVisible()
  // count() reads the page once and does not retry. A retrying check would wait for the progress
  // bar to go and so hide a dialog that came too soon.
  expect(await page.getByRole('progressbar').count()).toBe(0)
  await answer(page, 'holds backups of an earlier version')
  await expect(page.getByRole('radio', { name: 'Sample-Phone 2' })).toBeVisible()
})

test('nor is she led there while her first records are on their way, which would meet those of the backup', async ({
  phone,
}) => {
  const page = await phone.start({ history: {}, query: { account: 'backup' } })
  const release = phone.network.hold('pushSyncRecords')
  await openAccount(page)
  await signInWith(page, 'WeChat')
  await expectSignedIn(page)
  // The phone has asked for the number of backups by now, so the missing dialog is not just a
  // question that was never put.
  await expect.poll(() => phone.network.sent('getBackupCount')).toHaveLength(1)
  // No dialog covers it.
  await button(page, 'Back').tap()
  await expect(button(page, 'Back')).toHaveCount(0)
  release()
  await expect(page.getByText('holds backups of an earlier version')).toBeVisible()
})

test('she restores an old backup, after a list and a restore that failed', async ({ phone }) => {
  const page = await phone.start({ history: { account: { name: 'backup-ann' } } })
  // Each failure happens once only. The second request for the list and the second restore get
  // through, which the order of results in the loop below relies on.
  phone.network.drop('getBackupInfos', { times: 1 })
  phone.network.refuse('getBackupData', 'busy', { times: 1 })
  await page.getByRole('button', { name: 'Data Sync' }).tap()
  await page.getByRole('button', { name: 'Restore Old Backup Data' }).tap()
  await page.getByRole('button', { name: "Couldn't load your backups" }).tap()
  await page.getByRole('radio', { name: 'Sample-Phone 2' }).tap()

  for (const result of ['【busy】', 'successfully restored']) {
    await page.getByRole('button', { name: 'Restore Selected Data' }).tap()
    await page.getByRole('button', { name: 'OK' }).tap()
    await expect(page.getByRole('dialog')).toContainText(result)
    await page.getByRole('button', { name: 'Got It' }).tap()
  }
  expect(await phone.rows('periods_v2')).toHaveLength(6)

  // The restore is held so that she can put it off and leave the screen while it runs. Its result
  // must still reach her wherever she is.
  const release = phone.network.hold('getBackupData')
  await page.getByRole('button', { name: 'Restore Selected Data' }).tap()
  await page.getByRole('button', { name: 'OK' }).tap()
  await page.getByRole('button', { name: 'Restore later' }).tap()
  await page.getByRole('button', { name: 'Back' }).last().tap()
  release()
  await expect(page.getByRole('dialog', { name: 'Restore Successful' })).toBeVisible()
})

test('while her account cannot come, the list of her old backups does not wait for ever', async ({ phone }) => {
  const page = await phone.start({ history: { account: { name: 'backup-ann' } } })
  // Without a number of times, the drop lasts until reconnect is called, so the account's data
  // stays away while she opens the list.
  const reconnect = phone.network.drop('pullSyncRecords')
  await page.getByRole('button', { name: 'Data Sync' }).tap()
  await page.getByRole('switch', { name: 'Enable data sync' }).tap()
  await answer(page, 'Sync is on, but this round failed')
  await page.getByRole('button', { name: 'Restore Old Backup Data' }).tap()
  await answer(page, 'the data of your account could not be loaded yet')
  reconnect()
  await page.getByRole('button', { name: "Couldn't load your backups" }).tap()
  await expect(page.getByRole('radio', { name: 'Sample-Phone 2' })).toBeVisible()
})

test('a first sync that brings members back offers to show them', async ({ phone }) => {
  await phone.start({ history: { account: { sync: true }, members: [{ name: 'Mia' }] } })
  // The second phone may start only when Mia has been sent to the server; otherwise its first sync
  // could find no member to bring back. Requests without records count as not containing her.
  await expect
    .poll(() => phone.network.sent('pushSyncRecords').some(({ records }) => records?.includes('Mia')))
    .toBe(true)

  const second = await phone.another({ history: { account: {} } })
  await second.page.getByRole('button', { name: 'Data Sync' }).tap()
  await second.page.getByRole('switch', { name: 'Enable data sync' }).tap()
  await second.page.getByRole('dialog', { name: 'Records restored' }).getByRole('button', { name: 'OK' }).tap()
  await expect(second.page.getByRole('button', { name: 'Mia Local' })).toBeVisible()
})
