import sharp from 'sharp'

import { EventType } from '@/domain/events/EventType'
import type { History } from '@/shell/testing/History'

import { expectNoHistory, signInWith } from '../account/steps'
import { seriousFindings } from '../controls/showroom'
import { expectHome, noteField, openLog, storedToday } from '../logging/logging'
import { expect, test } from '../phone'
import { answer, button, dialog, tab } from '../phone/controls'
import { openSettings, row } from '../settings/steps'
import { codeDialog, enterCode, joinDialog, miaOnServer, syncUntil, takeCode } from './steps'

test('a friend joins, records while she may, and loses the member under an open editor', async ({ phone: ada }) => {
  test.slow()
  const hers = await ada.start({ history: { members: [{ name: 'Mia', periods: [-9] }], account: { sync: true } } })
  const bea = await ada.another({ history: { account: { name: 'bea' } } })
  const { page } = bea
  const right = hers.getByRole('checkbox', { name: 'Trackable: bea' })
  const hasRight = (writable: boolean) => async () =>
    (await bea.rows('members_v2')).some(({ members }) => String(members).includes(`"writable":${writable}`))

  await test.step('she joins from the member list, and the question leads to the reminders', async () => {
    await openSettings(hers)
    await button(hers.getByRole('group', { name: 'Mia' }), 'Invite Code').tap()
    const code = await takeCode(hers)
    await button(hers, /^Mia/).tap()

    await openSettings(page)
    await button(page, 'Add').tap()
    await button(page, 'Enter Invite Code').tap()
    await enterCode(page, 'nope')
    await expect(joinDialog(page)).toContainText('NOPEInvite code is invalid or expired')
    await button(joinDialog(page), 'Re-enter').tap()
    await expect(joinDialog(page).getByRole('textbox')).toHaveValue('')

    await expect.poll(() => miaOnServer(ada)).toContain('Mia')
    const release = bea.network.hold('joinMemberInvite')
    await enterCode(page, `Invite Code of "Quorvane Period Tracker": ${code.toLowerCase()}`)
    await expect(joinDialog(page)).toContainText(code)
    await button(joinDialog(page), 'OK').tap()
    release()
    await answer(page, 'Successfully joined the invitation of "Mia@ada"!')
    expect(bea.network.sent('joinMemberInvite')).toMatchObject([{ inviteCode: 'NOPE' }, { inviteCode: code }])
    await expect(tab(page, 'Reminders')).toHaveAttribute('aria-selected', 'true')
    await answer(page, 'calendar', 'Ignore')
    await button(page, 'Back').last().tap()
    await expect(row(page, 'Enter Invite Code')).toBeVisible()
    await expect(row(page, 'Invite Friends')).toHaveCount(0)
    await button(page.getByRole('dialog'), 'Close').tap()
  })

  await test.step('the right comes, and ends while she is typing', async () => {
    await syncUntil([ada], () => right.isVisible())
    expect(await seriousFindings(hers)).toEqual([])
    await right.tap()
    await syncUntil([bea], hasRight(true))
    await openLog(page, 'Notes')
    await noteField(page).fill('Tired')
    await button(page, 'Save').tap()
    await expect.poll(() => storedToday(bea, EventType.Diary)).toEqual(['Tired'])
    await syncUntil([ada], async () => (await storedToday(ada, EventType.Diary)).includes('Tired'))

    await noteField(page).fill('Tired, and cross')
    await right.tap()
    await syncUntil([bea], hasRight(false))
    await button(page, 'Save').tap()
    await answer(page, 'Your friend has set you as read-only')
    await expect(noteField(page)).toHaveValue('Tired, and cross')
  })

  await test.step('she is removed, once the server can be reached', async () => {
    ada.network.drop('removeMemberInvite', { times: 1 })
    await button(hers, 'Delete bea').tap()
    await answer(hers, 'delete the friend bea')
    await answer(hers, 'Operation failed')
    await button(hers, 'Delete bea').tap()
    await answer(hers, 'delete the friend bea')
    await expect(right).toHaveCount(0)

    await syncUntil([bea], () => noteField(page).isHidden())
    await expectHome(page)
    await expect(page.getByRole('dialog')).toHaveCount(0)
    await expect(page.getByText('Mia')).toHaveCount(0)
  })
})

test('inviting from the drawer of Stats leads through the sign-in to the code, its text and its picture', async ({
  phone,
}) => {
  const page = await phone.start({ history: {} })
  await expectNoHistory(page)
  await tab(page, 'Statistics').tap()
  await button(page, 'Menu').tap()
  await row(page, 'Invite Friends').tap()
  await answer(page, 'Login to invite friends~', 'Sign In')
  await signInWith(page, 'WeChat')

  await expect(codeDialog(page)).toContainText(/Valid before 2026-03-16 10:0\d/)
  await button(codeDialog(page), 'Copy').tap()
  await expect(page.getByText('has been copied to the clipboard')).toBeVisible()
  const download = page.waitForEvent('download')
  await button(codeDialog(page), 'Share').tap()
  await answer(page, 'App will share your invite code. Do you want to do this?')
  const picture = sharp(await (await download).path())
  expect(await picture.metadata()).toMatchObject({ format: 'png', width: 780, height: 1170 })
  const codeBox = await picture.extract({ left: 120, top: 420, width: 540, height: 80 }).toBuffer()
  expect((await sharp(codeBox).stats()).channels[0]?.min).toBe(0x3c)

  const code = await takeCode(page)
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(
    `Invite Code of "Quorvane Period Tracker": ${code}`,
  )

  const release = phone.network.hold('fetchInviteCode', { times: 1 })
  await row(page, 'Invite Friends').tap()
  await expect(codeDialog(page).getByRole('progressbar')).toBeVisible()
  await button(codeDialog(page), 'Close').tap()
  release()
  phone.network.answer('fetchInviteCode', {})
  await row(page, 'Invite Friends').tap()
  await answer(page, 'Operation failed')
  await expect(codeDialog(page)).toHaveCount(0)
})

test('after the sign-in, the code is for the person named at the tap, or there is none', async ({ phone }) => {
  await phone.start({ history: { members: [{ name: 'Mia', current: true }], account: { sync: true } } })
  await expect.poll(() => miaOnServer(phone)).toContain('Mia')
  const inviteTo = async (name: string, history: History) => {
    const { page } = await phone.another({ history })
    await button(page, 'Menu').tap()
    await expect(row(page, 'Invite Friends')).toContainText(name)
    await row(page, 'Invite Friends').tap()
    await answer(page, 'Login to invite friends~', 'Sign In')
    await signInWith(page, 'WeChat')
    await answer(page, 'merge current data', 'Not Merge')
    return page
  }

  const own = await inviteTo('Me', { periods: [-9] })
  await expect(dialog(own, 'Invite Code of "Me"')).toBeVisible()

  const other = await inviteTo('Zoe', { members: [{ name: 'Zoe', periods: [-9], current: true }] })
  await answer(other, 'This account does not have the records of "Zoe"')
  await expect(codeDialog(other)).toHaveCount(0)
})

test('after the sign-in, the field for the invite code lies over the menu, and no notice over it', async ({
  phone,
}) => {
  const page = await phone.start({ history: {} })
  await button(page, 'Menu').tap()
  await row(page, 'Enter Invite Code').tap()
  await answer(page, 'Login to receive invites~', 'Sign In')
  await signInWith(page, 'WeChat')
  await expect(joinDialog(page)).toBeVisible()
  await expect.poll(() => phone.network.sent('getBackupCount')).toHaveLength(1)
  await enterCode(page, 'nope')
  await expect(joinDialog(page)).toContainText('invalid or expired')
  await button(joinDialog(page), 'Cancel').tap()
  await expect(row(page, 'Enter Invite Code')).toBeVisible()
  await phone.pressBack()
  await answer(page, 'No cloud history found')
})

test('a join that fails says so, also when she has closed its dialog, and leaves the next one as it is', async ({
  phone,
}) => {
  const page = await phone.start({ history: { account: {} } })
  phone.network.answer('joinMemberInvite', { memberKey: '1@9' })
  phone.network.answer('querySyncStreams', { streamSyncTimes: [{ streamKey: '1@9', lastSyncTime: 1 }] })
  await button(page, 'Menu').tap()
  await row(page, 'Enter Invite Code').tap()
  await enterCode(page, 'ACDE')
  await answer(page, 'The search failed [streamKey of another account]')

  const release = phone.network.hold('pullSyncRecords')
  await row(page, 'Enter Invite Code').tap()
  await enterCode(page, 'ACDE')
  await answer(page, 'Loading, please wait~', 'Cancel')
  await row(page, 'Enter Invite Code').tap()
  release()
  await answer(page, 'The search failed [streamKey of another account]')
  await expect(joinDialog(page).getByRole('textbox')).toHaveValue('')
})

test('the plain screens choose, make and delete a member, and invite to one after a sign-in', async ({ phone }) => {
  const members = [{ name: 'Mia' }, { name: 'Zoe', sharedBy: { userName: 'bea', writable: false } }]
  const page = await phone.start({ history: { members } })
  await phone.open('SelectMember')
  await page.getByRole('radio', { name: /^Zoe@bea/ }).tap()
  await expect(page.getByRole('radio', { checked: true })).toContainText('Zoe@bea')
  await button(page, 'Settings').tap()
  await row(page, 'Zoe@bea').tap()
  await expect(page.getByText('Readonly')).toBeVisible()
  await button(page, 'Back').last().tap()

  await phone.open('MemberInfo')
  await button(page, 'OK').tap()
  await answer(page, 'cannot be empty')
  await row(page, 'Name or Nickname').tap()
  await page.getByRole('textbox').fill('Ivy')
  await answer(page, 'Name or Nickname')
  await button(page, 'Back').last().tap()
  await answer(page, 'You have unsaved changes', 'Save')

  await page.getByRole('switch', { name: 'Delete' }).tap()
  await button(page, 'Delete Mia').tap()
  await answer(page, 'delete Mia')
  await page.getByRole('switch', { name: 'Delete' }).tap()
  await expect(row(page, 'Mia')).toHaveCount(0)

  // The sign-in gives her members other keys.
  await row(page, 'Ivy').tap()
  await row(page, 'Invite Code').tap()
  await answer(page, 'You need to log in to invite friends.', 'Sign In')
  await signInWith(page, 'WeChat')
  await button(page, 'Merge').tap()
  await expect(dialog(page, 'Invite Code of "Ivy"')).toBeVisible()
})
