import { createTestServer } from '../server/testing/testServer'
import { expect, test } from './phone'
import { answer, button } from './phone/controls'
import { buildDatabase } from './phone/database'

const history = { periods: ['2026-02-01', '2026-03-01'] }

test('what is stored outlives the browser', async ({ phone }) => {
  await phone.start({ history, killable: true })
  await expect.poll(() => phone.setting('userUUID')).toMatch(/^user-android-/)
  const uuid = await phone.setting('userUUID')

  await phone.kill()
  await phone.restart()

  expect(await phone.setting('userUUID')).toBe(uuid)
  expect(await phone.rows('periods_v2')).toMatchObject([{ begin_date: '2026-02-01' }, { begin_date: '2026-03-01' }])
})

test('a second tab waits, and takes over when the first closes', async ({ phone }) => {
  const first = await phone.start({ history })
  const second = await first.context().newPage()
  await second.goto(first.url())
  const notice = second.getByRole('heading', { name: 'Already open in another tab' })
  await expect(notice).toBeVisible()

  const reported = second.waitForRequest((request) => !!request.postData()?.includes('AppIndexLoaded'))
  await first.close()
  await reported
  await expect(notice).toBeHidden()
})

test('a database that will not open is explained, and stays when she starts over', async ({ phone }) => {
  const page = await phone.start({ database: Buffer.from('not a database'.repeat(1000)) })
  const notice = page.getByRole('heading', { name: 'The file with your records is damaged' })
  await expect(notice).toBeVisible()

  await Promise.all([page.waitForEvent('load'), page.getByRole('button', { name: 'Try Again' }).tap()])

  await expect(notice).toBeVisible()
  await page.getByRole('button', { name: 'Start Over' }).tap()
  await expect(page.getByRole('button', { name: 'Start Setup' })).toBeVisible()
  await phone.restart()
  await expect(page.getByRole('button', { name: 'Start Setup' })).toBeVisible()
  await expect(phone.rows('settings_v2')).rejects.toThrow('file is not a database')
})

test('where a damaged file refuses her sign-in she can start over, for good', async ({ phone }) => {
  const database = await buildDatabase(history, Date.now(), 'UTC', createTestServer())
  const pageSize = database.readUInt16BE(16)
  // The index of the settings holds their names once more, without their values.
  const start = Math.floor(database.lastIndexOf('app_initSetting') / pageSize) * pageSize
  const page = await phone.start({ database: database.fill(0, start, start + pageSize) })
  await phone.open('EmailLogin')
  await page.getByRole('textbox').first().fill('ada@example.com')
  await page.getByRole('textbox').last().fill('password')
  await button(page, 'OK').tap()
  await answer(page, 'Switch Account', 'Not Merge')
  await answer(page, 'Login Failed', 'OK')
  await answer(page, 'Start Over', 'Start Over')
  await expect(button(page, 'Start Setup')).toBeVisible()
  await phone.restart()
  await expect(button(page, 'Start Setup')).toBeVisible()
})

test('of records that a broken block has emptied she is told once', async ({ phone }) => {
  const database = await buildDatabase(history, Date.now(), 'UTC', createTestServer())
  const end = Math.ceil(database.indexOf('2026-02-05') / database.readUInt16BE(16)) * database.readUInt16BE(16)
  const page = await phone.start({ database: database.fill(0, end - 4096, end) })

  const notice = page.getByRole('dialog', { name: "Some records couldn't be read" })
  await notice.getByRole('button').tap()
  await expect.poll(() => phone.setting('toldOfLeftOut')).toBe(2)
  await phone.restart()
  await expect(page.getByRole('tab', { name: 'Statistics' })).toBeVisible()
  await expect(notice).toBeHidden()
})

for (const [table, content] of [
  ['periods', '2026-02-05'],
  ['settings', 'lastStartTime'],
] as const) {
  test(`with a page of the ${table} zeroed she is told so, and finds Home`, async ({ phone }) => {
    const database = await buildDatabase(history, Date.now(), 'UTC', createTestServer())
    const pageSize = database.readUInt16BE(16)
    const start = Math.floor(database.indexOf(content) / pageSize) * pageSize
    const page = await phone.start({ database: database.fill(0, start, start + pageSize) })

    await page.getByRole('dialog', { name: "Some records couldn't be read" }).getByRole('button').tap()
    await page.getByRole('tab', { name: 'Statistics' }).tap()
  })
}

test('an uncaught error is reported to the server', async ({ phone }) => {
  const page = await phone.start({ history })
  await page.evaluate(() => void Promise.reject(new Error('on purpose')))

  // Once from the browser, once from the application's own report.
  await expect.poll(() => phone.errors).toHaveLength(2)
  expect(phone.userActions).toContainEqual({ action: 'TrapException', args: expect.stringContaining('on purpose') })
  phone.errors.length = 0
})

test('the application starts with the server gone', async ({ phone }) => {
  const page = await phone.start({ history })
  await page.route('**/api/**', (route) => route.abort('connectionrefused'))

  await Promise.all([page.waitForEvent('requestfailed'), phone.restart()])

  await expect(page.getByRole('alert')).toBeHidden()
})
