import { AxeBuilder } from '@axe-core/playwright'
import type { Page } from '@playwright/test'

import { EventGroup, EventType } from '@/domain/events/EventType'

import { expect, test } from './phone'
import { slowMotion } from './phone/clock'
import { button, tap } from './phone/controls'
import { Disk } from './phone/Disk'
import { pointOf } from './phone/Finger'
import type { Phone } from './phone/Phone'
import { expectWheel, turnWheel, wheel } from './phone/wheels'

const notSure = (page: Page) => page.getByRole('checkbox', { name: 'Not Sure' })

/** Two clicks in one turn of the page: nothing can be drawn or stored between them. */
const tapTwice = (page: Page, name: string) =>
  button(page, name).evaluate((element: HTMLElement) => {
    element.click()
    element.click()
  })

async function expectStep(page: Page, title: string, counter: string) {
  await expect(page.getByRole('heading', { name: title }).locator('..')).toHaveText(title + counter)
}

const expectHome = (page: Page) => expect(page.getByRole('tab', { name: /Statistics|统计|統計/ })).toBeVisible()

async function storedMembers(phone: Phone) {
  const rows = await phone.query<{ key: string; name: string; setting: string }>(
    'select record_key as key, name, setting from members_v2 order by id',
  )
  return rows.map((row) => ({ ...row, setting: JSON.parse(row.setting) }))
}

test('her answers become her first period, once, and the setup does not come back', async ({ phone }) => {
  const page = await phone.start({ width: 320, height: 568 })
  await tap(page, 'Start Setup', 'Next')
  await phone.finger.drag(wheel(page, 'Tens'), { by: { y: -55 } })
  await expectWheel(page, 'Tens', '3')
  await turnWheel(page, 'Ones', '6')
  await tap(page, 'Next')
  await turnWheel(page, 'Ones', '6')
  await tap(page, 'Next')
  await turnWheel(page, 'Day', '12')
  await tap(page, 'Next')
  await page.getByRole('radio', { name: 'Minor' }).tap()
  await tap(page, 'Next')
  await tapTwice(page, 'Get Started')
  await button(page, 'Import').tap()
  await expect(page.getByRole('heading', { name: 'Import from an Image' })).toBeVisible()
  await phone.pressBack()
  await expectHome(page)

  const members = await storedMembers(phone)
  expect(members).toMatchObject([{ setting: { recordMode: 'period', periodDays: 36, durationDays: 6, isMinor: true } }])
  expect(await phone.setting('curMemberKey')).toBe(members[0]?.key)
  expect(await phone.rows('periods_v2')).toMatchObject([
    { member_key: members[0]?.key, begin_date: '2026-03-12', end_date: '2026-03-17' },
  ])
  expect(await phone.setting('initSetting')).toEqual({
    mode: 'period',
    periodDays: { value: 36, unknown: false },
    durationDays: { value: 6, unknown: false },
    lastStartTime: { value: expect.any(Number), unknown: false, skip: false },
    isMinor: true,
    inviteCode: '',
    eventTypes: [1, 3, 13, 2],
    eventGroups: [2, 4],
    finished: true,
    initTime: expect.any(Number),
  })
  await expectHome(await phone.restart())
})

for (const { locale, os, taps } of [
  { locale: 'zh_CN', os: 'android', taps: ['跳过设置'] },
  { locale: 'zh_TW', os: 'ios', taps: ['開始設置', '下一步', '略過', '略過', '略過', '略過', '開始使用', '暫時不用'] },
] as const) {
  test(`skipping everything leaves the usual lengths and no period (${locale})`, async ({ phone }) => {
    const page = await phone.start({ locale, os })
    await tap(page, ...taps)
    await expectHome(page)

    expect(await storedMembers(phone)).toMatchObject([
      { setting: { recordMode: 'period', periodDays: 28, durationDays: 5, isMinor: false } },
    ])
    expect(await phone.rows('periods_v2')).toEqual([])
    expect(await phone.setting('initSetting')).toMatchObject({ finished: true, lastStartTime: { skip: true } })
  })
}

test('the health mode records what she ticks: at least one thing, and all when she skips', async ({ phone }) => {
  const page = await phone.start()
  await tap(page, 'Start Setup')
  await page.getByRole('radio', { name: 'Health Mode' }).tap()
  await expectStep(page, 'Choose a Mode', '1/2')
  await tap(page, 'Next')
  await expectStep(page, 'What to Track', '2/2')
  await expect(page.getByRole('checkbox')).toHaveCount(6)
  for (const item of await page.getByRole('checkbox').all()) await item.tap()
  await tap(page, 'Next')
  await expect(page.getByText('Please choose at least one thing to track.')).toBeVisible()
  await phone.pressBack()

  await tap(page, 'Skip')
  await expect(button(page, 'Get Started')).toBeVisible()
  await tap(page, 'Back')
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(6)
  await page.getByRole('checkbox', { name: 'Sleep' }).tap()
  await tap(page, 'Next', 'Get Started')
  await expectHome(page)

  const [me] = await storedMembers(phone)
  const { Weight, Temper, Height, Sleep, Flow } = EventType
  expect(me?.setting).toMatchObject({ recordMode: 'health', closedEvents: expect.arrayContaining([Sleep, Flow]) })
  expect(me?.setting.closedEvents).not.toContain(Weight)
  expect(await phone.setting('initSetting')).toMatchObject({
    eventTypes: [Weight, Temper, Height],
    eventGroups: [EventGroup.Symptom, EventGroup.Medicine],
  })
  expect(await phone.rows('periods_v2')).toEqual([])
})

test('the back key leads through the pages, which keep her answers', async ({ phone }) => {
  const page = await phone.start()
  await tap(page, 'Start Setup', 'Next')
  await notSure(page).tap()
  await turnWheel(page, 'Tens', '9')
  await expect(notSure(page)).not.toBeChecked()
  await turnWheel(page, 'Hundreds', '1')
  await notSure(page).tap()
  await tap(page, 'Next', 'Next')
  await turnWheel(page, 'Month', '2')
  await tap(page, 'Skip', 'Next')
  await expect(button(page, 'Get Started')).toBeVisible()

  for (const [title, counter] of [
    ['Age Group', '5/5'],
    ['Last Period', '4/5'],
    ['Period Length', '3/5'],
    ['Cycle Length', '2/5'],
    ['Choose a Mode', '1/5'],
  ] as const) {
    await phone.pressBack()
    await expectStep(page, title, counter)
  }
  await expect(page.getByRole('button')).toHaveText(['Next'])

  await tap(page, 'Next')
  await expect(notSure(page)).toBeChecked()
  await expectWheel(page, 'Tens', '8')
  await expectWheel(page, 'Ones', '0')
  await tap(page, 'Next', 'Next', 'Next', 'Next', 'Get Started', 'Not Now')
  await expectHome(page)
  expect(await storedMembers(phone)).toMatchObject([{ setting: { periodDays: 28 } }])
  expect(await phone.rows('periods_v2')).toMatchObject([{ begin_date: '2026-02-15' }])
})

test('a double tap turns one page', async ({ phone }) => {
  const page = await phone.start()
  await tap(page, 'Start Setup')
  await button(page, 'Next').hover({ trial: true })
  const { x, y } = await pointOf(button(page, 'Next'))
  await page.evaluate(slowMotion, 40)
  await page.touchscreen.tap(x, y)
  await expectStep(page, 'Cycle Length', '2/5')
  await page.touchscreen.tap(x, y)
  await notSure(page).tap()
  await expectStep(page, 'Cycle Length', '2/5')
})

test('every page can be read aloud, and a stop on the way stores nothing', async ({ phone }) => {
  const page = await phone.start()
  for (const name of ['Start Setup', 'Next', 'Next', 'Next', 'Next', 'Next']) {
    await button(page, name).tap({ trial: true })
    const { violations } = await new AxeBuilder({ page }).withTags(['wcag2a']).analyze()
    expect(violations).toEqual([])
    await tap(page, name)
  }
  await expect(button(page, 'Get Started')).toBeVisible()

  await expect(button(await phone.restart(), 'Start Setup')).toBeVisible()
  expect(await phone.setting('initSetting')).toBeUndefined()
  expect(await phone.rows('periods_v2')).toEqual([])
})

test('after a failure she is told why, and can try again', async ({ phone }) => {
  const page = await phone.start()
  await tap(page, 'Start Setup', 'Next', 'Next', 'Next', 'Next', 'Next')
  await expect.poll(() => phone.setting('curMemberKey')).toBeDefined()
  // The database runs in a worker: while it is not given the answers, saving them fails.
  await page.evaluate(() => {
    // oxlint-disable-next-line typescript/unbound-method -- it is put back, and called on its worker
    const { postMessage } = Worker.prototype
    Worker.prototype.postMessage = function (message: unknown) {
      if (!JSON.stringify(message).includes('initSetting')) return postMessage.call(this, message)
      Worker.prototype.postMessage = postMessage
      throw new Error('disk is full')
    }
  })
  await tap(page, 'Get Started')
  await expect(page.getByText(/^Setup failed \[The storage of this phone is full/)).toBeVisible()
  await phone.pressBack()

  await tap(page, 'Get Started', 'Not Now')
  await expectHome(page)
  expect(await phone.rows('members_v2')).toHaveLength(1)
  expect(await phone.rows('periods_v2')).toMatchObject([{ begin_date: '2026-03-15' }])
})

test('a skip that cannot be stored says so and lets her in; the welcome comes back at the next start', async ({
  phone,
}) => {
  const page = await phone.start()
  await expect.poll(() => phone.setting('curMemberKey')).toBeDefined()
  await (await Disk.of(page)).fail('members_v2')
  await tap(page, 'Skip Setup')
  await expect(page.getByText(/^Setup failed/)).toBeVisible()
  await phone.pressBack()
  await expectHome(page)
  await expect(button(await phone.restart(), 'Start Setup')).toBeVisible()
})

test('she adds a person from the member list, once, and stays the current member', async ({ phone }) => {
  const page = await phone.start({ history: { members: [{ name: 'Mia' }] }, width: 320, height: 568 })
  const before = [await phone.setting('curMemberKey'), await phone.setting('initSetting')]
  await tap(page, 'Menu')
  await page.getByRole('button', { name: 'Current Record' }).tap()
  await tap(page, 'Add')
  await tap(page, 'Add Profile')

  const nickname = page.getByRole('textbox', { name: 'Nickname' })
  await expectStep(page, 'Who are you tracking for?', '1/6')
  await expect(nickname).toBeFocused()
  for (const [typed, refusal] of [
    ['  ', 'Nickname cannot be empty'],
    [' Mia ', 'A member with this name already exists~'],
  ] as const) {
    await nickname.fill(typed)
    await tap(page, 'Next')
    await expect(page.getByRole('alert')).toHaveText(refusal)
  }
  await nickname.fill(' Lea ')
  await nickname.press('Enter')
  await expectStep(page, 'Choose a Mode', '2/6')
  await phone.pressBack()
  await expect(nickname).toHaveValue(' Lea ')

  await tap(page, 'Next')
  await page.getByRole('radio', { name: 'Health Mode' }).tap()
  await expectStep(page, 'Choose a Mode', '2/3')
  await page.getByRole('radio', { name: 'Period Mode' }).tap()
  await tap(page, 'Next', 'Skip', 'Skip', 'Next')
  await expectStep(page, 'Age Group', '6/6')
  await expect(page.getByRole('button')).toHaveText(['Back', 'Done'])
  await tapTwice(page, 'Done')

  await expect(page.getByRole('button', { name: /Lea/ }).first()).toBeInViewport()
  const [, , ...added] = await storedMembers(phone)
  expect(added).toMatchObject([{ name: 'Lea', setting: { recordMode: 'period' } }])
  expect(await phone.rows('periods_v2')).toMatchObject([{ member_key: added[0]?.key, begin_date: '2026-03-15' }])
  expect([await phone.setting('curMemberKey'), await phone.setting('initSetting')]).toEqual(before)
})
