import type { Page } from '@playwright/test'
import sharp from 'sharp'

import type { History } from '@/shell/testing/History'

import { expect, test } from '../phone'
import { inTime, slowMotion } from '../phone/clock'
import { answer, button, dialog } from '../phone/controls'
import { Disk } from '../phone/Disk'
import { turnWheel } from '../phone/wheels'
import { choose, row } from '../settings/steps'
import { pick, pickFromPhotos, plainPicture, popup } from './steps'

const tick = (page: Page, name: string) => page.getByRole('checkbox', { name })
const start = (page: Page) => button(page, 'Start Scan').tap()

test('she picks a photo, corrects what was found, and imports it', async ({ phone }) => {
  phone.server.pictureImport.items = [
    { start: '2026年1月3日', days: 4 },
    { beginDate: '2026-02-01', endDate: '2026-02-05' },
    null,
    { beginDate: '2025/12/5', endDate: '2025/12/9' },
  ]
  const page = await phone.start({ history: { account: {}, periods: [['2026-02-03', '2026-02-07']] } })
  await button(page, 'Menu').tap()
  await button(page, 'Data Import').tap()

  await pickFromPhotos(page)
  expect(phone.network.sent('image2Records')).toEqual([])
  await start(page)

  await expect(tick(page, '2026.02.01 / Period: 5 days Duplicate')).toBeChecked()
  await tick(page, 'Skip Duplicates').tap()
  await expect(tick(page, 'Select All Selected: 2 of 3')).not.toBeChecked()

  await button(page, 'Edit 2026.01.03').tap()
  await choose(page, 'Period Length', 'Period Length', '6')
  await row(page, 'Start Date').tap()
  await turnWheel(dialog(page, 'Start Date'), 'Day', '5')
  await answer(page, 'Start Date')
  await button(page, 'OK').tap()
  await expect(tick(page, '2026.01.05 / Period: 6 days')).toBeChecked()

  const disk = await Disk.of(page)
  await disk.fail('periods_v2')
  await button(page, 'Import').tap()
  await answer(page, 'Import Failed')
  await disk.fail()
  await button(page, 'Import').tap()
  await answer(page, '2 Records Imported!')
  await expect(button(page, 'Menu')).toBeVisible()
  expect(await phone.query('select begin_date, end_date from periods_v2 order by begin_date')).toEqual([
    { begin_date: '2025-12-05', end_date: '2025-12-09' },
    { begin_date: '2026-01-05', end_date: '2026-01-10' },
    { begin_date: '2026-02-03', end_date: '2026-02-07' },
  ])
})

test('a tap waits through the sign-in and runs once, unless she declines', async ({ phone }) => {
  const page = await phone.start({ history: {}, standIns: { 'standIn.photos': { outcome: 'cancel' } } })
  const gate = dialog(page, 'Sign-In Needed')
  await phone.open('ImagePeriodImport')
  await button(page, 'Camera').tap()
  await answer(page, 'Sign-In Needed', 'Next Time')

  await button(page, 'Photos').tap()
  await gate.getByRole('checkbox').tap()
  await button(gate, 'Sign In').tap()
  await expect.poll(() => phone.standIn('standIn.photos')).toMatchObject({ opened: ['gallery'] })
})

test('a waiting tap is dropped when she leaves the screen before she signs in', async ({ phone }) => {
  const page = await phone.start({ history: {}, standIns: { 'standIn.photos': { outcome: 'cancel' } } })
  const gate = dialog(page, 'Sign-In Needed')
  await phone.open('ImagePeriodImport')
  await button(page, 'Photos').tap()
  await gate.getByRole('checkbox').tap()
  await phone.open('PrivacyPolicy')
  await expect(gate).toBeHidden()
  await phone.pressBack()
  await answer(page, 'Sign-In Needed', 'Sign In')
  await answer(page, 'No cloud history found')

  await button(page, 'Camera').tap()
  await expect.poll(() => phone.standIn('standIn.photos')).toMatchObject({ opened: ['camera'] })
})

test('the import closes when its member stays behind at the sign-in', async ({ phone }) => {
  const page = await phone.start({ history: { members: [{ name: 'Mia', current: true, periods: [-40] }] } })
  await phone.open('ImagePeriodImport')
  await button(page, 'Photos').tap()
  await dialog(page, 'Sign-In Needed').getByRole('checkbox').tap()
  await answer(page, 'Sign-In Needed', 'Sign In')
  await answer(page, 'Do you want to merge', 'Not Merge')
  await expect(button(page, 'Menu')).toBeVisible()
})

test('a photo leaves the phone upright, scaled down to fit, and without its metadata', async ({ phone }) => {
  phone.server.pictureImport.items = []
  const page = await phone.start({ history: { account: {} } })
  await phone.open('ImagePeriodImport')

  async function send(photo: Buffer) {
    await pickFromPhotos(page, photo)
    await start(page)
    await answer(page, 'No Periods Found')
    await button(popup(page), 'Close').tap()
    return Buffer.from(phone.network.sent('image2Records').at(-1)?.imageBase64 ?? '', 'base64')
  }

  const large = await send(await plainPicture(5000, 3000).toBuffer())
  expect(await sharp(large).metadata()).toMatchObject({ format: 'jpeg', width: 2500, height: 1500 })

  // Stored on its side: the red left half is the top as she sees it.
  const redHalf = { create: { width: 2200, height: 1100, channels: 3, background: 'red' } } as const
  const turned = await plainPicture(4400, 1100)
    .composite([{ input: redHalf, gravity: 'west' }])
    .withMetadata({ orientation: 6 })
    .toBuffer()
  const upright = sharp(await send(turned))
  expect(await upright.metadata()).toMatchObject({ width: 1000, height: 4000 })
  const [topRed, , , bottomRed] = await upright.resize(1, 2, { fit: 'fill' }).raw().toBuffer()
  expect(topRed).toBeGreaterThan(200)
  expect(bottomRed).toBeLessThan(50)

  const place = { IFD0: { Make: 'Her camera' }, IFD3: { GPSLatitudeRef: 'N', GPSLatitude: '31/1 14/1 0/1' } }
  const located = await plainPicture().withExif(place).toBuffer()
  const bare = await send(located)
  expect([located.includes('Exif'), bare.includes('Exif'), bare.includes('Her camera')]).toEqual([true, false, false])
  expect(await sharp(bare).metadata()).toMatchObject({ width: 300, height: 200 })
})

test('whatever goes wrong in a recognition is said, and the photo stays for another try', async ({ phone }) => {
  const page = await phone.start({ history: { account: {} } })
  await phone.open('ImagePeriodImport')
  phone.network.answer('userAPILimit', { usageCount: 7, limitCount: 8 }, { times: 1 })
  await pickFromPhotos(page, Buffer.from('no picture'))
  await start(page)
  await answer(page, 'The photo could not be opened')

  phone.network.answer('userAPILimit', { usageCount: 'many' })
  await pick(page, () => button(popup(page), 'Edit').tap())
  await expect(popup(page)).toContainText('Used Today: 7/8 Scans')

  phone.network.refuse('image2Records', '', { times: 1 })
  await start(page)
  await answer(page, 'Check your connection')

  phone.network.answer('image2Records', { records: [], periods: 'many', usageCount: 8, limitCount: 8 })
  await start(page)
  await answer(page, 'The server did not answer as expected')
  await start(page)
  await answer(page, "You've used all 8")
  expect(phone.network.sent('image2Records')).toHaveLength(2)
})

test('a refused camera opens nothing, and a failing library is not held up by a silent server', async ({ phone }) => {
  const standIns = { 'standIn.photos': { cameraAllowed: false, outcome: 'fail' } }
  const page = await phone.start({ history: { account: {} }, standIns })
  await phone.open('ImagePeriodImport')
  await button(page, 'Camera').tap()
  await answer(page, 'Camera Access Needed')
  expect(phone.network.sent('userAPILimit')).toEqual([])

  phone.network.hold('userAPILimit')
  await button(page, 'Photos').tap()
  await answer(page, 'The photo could not be opened')
  expect(await phone.standIn('standIn.photos')).toMatchObject({ opened: ['gallery'] })
})

test('the periods go to the member she opened the import for, whoever has become current since', async ({ phone }) => {
  const account = { sync: true }
  const first = await phone.start({ history: { account, members: [{ name: 'Mia', current: true }] } })
  // It knows the account, but not yet who is current there now.
  const syncState = { on: true, lastSyncTime: 1 }
  const other = await phone.another({ history: { account, settings: { syncState } } })
  const goOnline = other.network.drop('querySyncStreams')
  for (const page of [first, other.page]) await page.evaluate(slowMotion, 0.2)
  await other.open('ImagePeriodImport')
  await pickFromPhotos(other.page)
  await expect.poll(() => phone.server.records.streamsOf(1001), inTime).toHaveLength(3)

  goOnline()
  await expect.poll(() => other.setting('curMemberKey'), inTime).toBe(await phone.setting('curMemberKey'))
  await start(other.page)
  await button(other.page, 'Import').tap()
  await answer(other.page, '3 Records Imported!')
  const owners = 'select distinct name from periods_v2 join members_v2 on member_key = members_v2.record_key'
  expect(await other.query(owners)).toEqual([{ name: 'Me' }])
})

const records = [{ id: 'a', beginDate: '2026-01-01', endDate: '2026-01-05', days: 5, duplicate: false }]
const sharedBy = { userName: 'Bea', writable: false }

for (const [who, history, refusal] of [
  ['in health mode', { mode: 'health' }, 'Period mode only'],
  ['whom she may only read', { members: [{ name: 'Bea', current: true, sharedBy }] }, 'Cannot Import'],
] satisfies [string, History, string][]) {
  test(`nothing is imported for a member ${who}`, async ({ phone }) => {
    const page = await phone.start({ history })
    await phone.open('ImagePeriodImportResult', { records })
    await button(page, 'Import').tap()
    await answer(page, refusal)
    expect(await phone.rows('periods_v2')).toEqual([])
  })
}
