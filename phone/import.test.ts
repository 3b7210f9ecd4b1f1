import { expect, test } from 'vitest'

import { SYSTEMS } from './bundle/build'
import { digested } from './modules/crypto'
import { storedFiles } from './modules/fileSystem'
import { camera, interrupted } from './modules/photos'
import { startPhone } from './NativePhone'
import { PHONES } from './phones'

const records = [{ beginDate: '2026-02-01', endDate: '2026-02-05' }]

test.for(PHONES)('$os, $size: a photo becomes a period, and no copy of it stays', async ({ os, size }) => {
  const phone = await startPhone({ os, size, history: { account: {} } })
  phone.kit.network.answer('image2Records', { records })
  await phone.open('ImagePeriodImport')
  await phone.tap(size === 'small' ? 'Camera' : 'Photos')
  await phone.check('Image Scan')
  await phone.tap('Start Scan')
  expect([...phone.kept(storedFiles).keys()]).toEqual([])
  // In the script, digesting the photo would take a second, in which nothing else moves.
  const [photo] = phone.kit.network.sent('image2Records')
  expect(Math.max(...phone.kept(digested))).toBeGreaterThan(photo!.imageBase64!.length)

  await phone.tap('Edit 2026.02.01')
  for (const row of ['Start Date', 'Period Length']) {
    await phone.tap(new RegExp(`^${row}`))
    await phone.check(`Import ${row}`)
    await phone.dismiss()
  }
  await phone.tap('OK')
  await phone.tap('Import')
  await phone.check('Import Complete')
  await phone.dismiss()
  await phone.settle()
  expect(phone.route).toBe('Index')
  expect(phone.services.PeriodService.getPeriods()).toMatchObject(records)
})

test('an iPhone without WeChat signs her in with Apple, and then opens her photos', async () => {
  const phone = await startPhone({ os: 'ios' })
  await phone.open('ImagePeriodImport')
  await phone.tap('Photos')
  await phone.tap(/(?:)/, 'checkbox')
  await phone.tap('Sign In')
  expect(phone.all('button', 'Start Scan')).toHaveLength(1)
})

test.for(SYSTEMS)('%s: a refused camera is explained, and opens once the settings allow it', async (os) => {
  const phone = await startPhone({ os, history: { account: {} } })
  phone.kept(camera).answer = 'denied'
  await phone.open('ImagePeriodImport')
  for (let tries = 0; tries < 3; tries++) {
    await phone.tap('Camera')
    expect(phone.all('dialog', 'Camera Access Needed')).toHaveLength(1)
    await phone.tap('OK')
  }
  phone.kept(camera).status = 'granted'
  await phone.tap('Camera')
  expect(phone.all('button', 'Start Scan')).toHaveLength(1)
})

test('a photo for which Android ended the application waits for her on the next visit, and only once', async () => {
  const phone = await startPhone({ history: { account: {} } })
  phone.kept(interrupted).hasPhoto = true
  for (const buttons of [1, 0]) {
    await phone.open('ImagePeriodImport')
    expect(phone.all('button', 'Start Scan')).toHaveLength(buttons)
    if (buttons) await phone.tap('Close')
    await phone.dismiss()
  }
  expect([...phone.kept(storedFiles).keys()]).toEqual([])
})

test('a recognition that gets no answer holds its popup for two minutes, and no longer', async () => {
  const phone = await startPhone({ history: { account: {} } })
  phone.kit.network.hold('image2Records')
  await phone.open('ImagePeriodImport')
  await phone.tap('Photos')
  await phone.tap('Start Scan')
  await phone.settle(115_000)
  await phone.dismiss()
  expect(phone.texts()).toContain('Scanning…')

  await phone.settle(5000)
  expect(phone.texts()).toContain('Network connection failed. Please try again later.')
  await phone.tap('OK')
  await phone.tap('Close')
  expect([...phone.kept(storedFiles).keys()]).toEqual([])
  // The log tells of the timeout.
  phone.problems.clear()
})

test.for([
  ['android', 0],
  ['ios', 19],
] as const)('%s: the sheet leaves %i points under its content for the system', async ([os, free]) => {
  const phone = await startPhone({ os, size: 'large', history: { account: {} } })
  await phone.open('ImagePeriodImport')
  await phone.tap('Photos')
  const { box, children } = phone.all('dialog')[0]!
  expect(box.height - Math.max(...children.map((child) => child.box.y + child.box.height))).toBe(free)
})
