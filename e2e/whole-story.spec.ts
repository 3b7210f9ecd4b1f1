/*
 * Follows one person through the whole application in a single long test, from setup to the
 * restore on an empty phone. The steps build on each other and cannot be reordered or run alone:
 * the note, the periods, the account and the lock made in earlier steps are what later ones look
 * for. Further phones are opened beside hers, and syncUntil is given the phones that take part and
 * a condition to wait for. The small helpers read the database, so that stored data is checked as
 * well as the screen.
 */
import type { Page } from '@playwright/test'

import { EventType } from '@/domain/events/EventType'

import { expectSignedIn, openAccount, signInWith, signOut } from './account/steps'
import { pickFromPhotos } from './import/steps'
import { noteField, openLog, storedToday } from './logging/logging'
import { expect, type Phone, test } from './phone'
import { answer, button, tab, tap, toggle } from './phone/controls'
import { drawPattern } from './phone/pattern'
import { goHome, openSettings, row } from './settings/steps'
import { enterCode, syncUntil, takeCode } from './sharing/steps'

const PATTERN = '12369'

async function writeNote(page: Page, text: string) {
  await openLog(page, 'Notes')
  await noteField(page).fill(text)
  await tap(page, 'Save')
}

const periodCount = async (phone: Phone) => (await phone.query('select 1 from periods_v2 where status = 1')).length
/**
 * Returns a function, so that a poll can read the store afresh each time. The match is on a whole
 * note: "First day" is not found in a store that holds only "First day, and tea with Bea".
 */
const hasNote = (phone: Phone, text: string) => async () => (await storedToday(phone, EventType.Diary)).includes(text)

test('from her first period to a friend who records for her, and back onto an empty phone', async ({ phone }) => {
  test.setTimeout(360_000)
  const page = await phone.start()

  await test.step('she sets up and records', async () => {
    await tap(page, 'Start Setup', 'Next', 'Next', 'Next', 'Next', 'Next', 'Get Started', 'Not Now')
    await writeNote(page, 'First day')
    await expect.poll(hasNote(phone, 'First day')).toBe(true)
    await button(page, 'Back').last().tap()
  })

  await test.step('she signs in and keeps everything', async () => {
    await openAccount(page)
    await signInWith(page, 'WeChat')
    await answer(page, 'Do you want to merge', 'Merge')
    await expectSignedIn(page)
    // The union drops duplicates, so one row means that the periods and events together carry a
    // single user id. A row left under the id from before the sign-in would add a second one.
    expect(await phone.query('select user_id from periods_v2 union select user_id from events_v2')).toEqual([
      { user_id: await phone.setting('userId') },
    ])
    await button(page, 'Back').last().tap()
    await tab(page, 'Quorvane').tap()
  })

  await test.step('she finds it on a second phone', async () => {
    const second = await phone.another({ history: {} })
    await openAccount(second.page)
    await signInWith(second.page, 'WeChat')
    // Both phones take part, as hers has to send the note before the second can receive it.
    await syncUntil([phone, second], hasNote(second, 'First day'))
    expect(await periodCount(second)).toBe(1)
    await second.close()
  })

  await test.step('she shares her member with a friend, who records for her', async () => {
    await tap(page, 'Menu')
    await row(page, 'Invite Friends').tap()
    const code = await takeCode(page)
    await tap(page, 'More Settings')
    await button(page, /^Me Local/).tap()

    const friend = await phone.another({ history: { account: { name: 'bea' } } })
    await tap(friend.page, 'Menu')
    await row(friend.page, 'Enter Invite Code').tap()
    await enterCode(friend.page, code)
    await answer(friend.page, 'Successfully joined', 'Cancel')

    // The box appears only after the friend's joining has come through to her phone, so it is
    // waited for before the tap.
    const right = page.getByRole('checkbox', { name: 'Trackable: bea' })
    await syncUntil([friend, phone], () => right.isVisible())
    await right.tap()
    // The permission lies in JSON text inside a column, so turning the rows into JSON again puts a
    // backslash before its quote. The friend may record only after this has arrived.
    await syncUntil([phone, friend], async () =>
      JSON.stringify(await friend.rows('members_v2')).includes('writable\\":true'),
    )
    await friend.restart()
    // Filling the field replaces the whole note, so the text repeats "First day" to keep her own
    // words.
    await writeNote(friend.page, 'First day, and tea with Bea')
    await syncUntil([friend, phone], hasNote(phone, 'First day, and tea with Bea'))
    await friend.close()
    await goHome(page, 2)
  })

  await test.step('she locks the application', async () => {
    await openSettings(page, 'Features')
    await tap(page, 'App Lock')
    await toggle(page, 'App Lock').tap()
    // The pattern is drawn twice to set the lock. The third drawing, after the restart, opens it.
    await drawPattern(phone, PATTERN)
    await drawPattern(phone, PATTERN)
    await page.getByRole('dialog', { name: 'Success' }).getByRole('button').tap()
    await phone.restart()
    await drawPattern(phone, PATTERN)
  })

  await test.step('she imports her past from a picture', async () => {
    await tap(page, 'Menu', 'Data Import')
    await pickFromPhotos(page)
    await tap(page, 'Start Scan', 'Import')
    await answer(page, '3 Records Imported!')
    const onServer = () => phone.server.database.all("select 1 from records where recordType = 'period'").length
    // The server must hold four periods, the one from the setup and the three imported, because
    // the empty phone at the end restores from there.
    await syncUntil([phone], async () => onServer() === 4)
  })

  await test.step('she signs out, and the phone shows none of it', async () => {
    await phone.open('UserInfoIndex')
    await signOut(page)
    // After a restart the screen is built from what is stored, so the old note cannot be missing
    // just because another screen is in front.
    await phone.restart()
    await expect(button(page, 'Start')).toBeEnabled()
    await expect(page.getByText('First day')).toHaveCount(0)
  })

  await test.step('she restores it all on an empty phone, lock included', async () => {
    const last = await phone.another({})
    await tap(last.page, 'Start Setup')
    await last.page.getByRole('radio', { name: 'Restore Data' }).tap()
    await tap(last.page, 'Next')
    await last.page.getByRole('checkbox').tap({ position: { x: 4, y: 12 } })
    await tap(last.page, 'Sign in with WeChat', 'OK')
    await expect(last.page.getByRole('heading', { name: 'Data Restored' })).toBeVisible()
    // These are the four periods from the import step and the note that the friend wrote.
    expect([await periodCount(last), await hasNote(last, 'First day, and tea with Bea')()]).toEqual([4, true])
    await tap(last.page, 'Next', 'Get Started')
    await expect(tab(last.page, 'Statistics')).toBeVisible()
    // The lock came with the restored settings, and it is asked for at the next start.
    await last.restart()
    await expect(last.page.getByRole('dialog', { name: 'App Lock' })).toBeVisible()
  })
})
