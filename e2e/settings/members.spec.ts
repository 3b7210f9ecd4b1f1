import { AxeBuilder } from '@axe-core/playwright'
import type { Page } from '@playwright/test'

import { expect, test } from '../phone'
import { answer, button, toggle } from '../phone/controls'
import { Disk } from '../phone/Disk'
import { choose, dayInMarch, goHome, openSettings, row } from './steps'

const family = {
  members: [
    { name: 'Mia', mode: 'health' as const },
    { name: 'Ann', periods: ['2026-03-03'] },
  ],
}

const card = (page: Page, name: string) => page.getByRole('group', { name, exact: true })
const active = (page: Page, name: string) => page.getByRole('radio', { name: `Active: ${name}` })
const order = (page: Page) =>
  page.getByRole('group').evaluateAll((cards) => cards.map((each) => each.ariaLabel).filter(Boolean))

async function openMember(page: Page, name: string) {
  await openSettings(page)
  await button(card(page, name), /Details/).tap()
}

test('she chooses, orders and deletes her members, but not the last', async ({ phone }) => {
  const page = await phone.start({ history: family })
  await openSettings(page)
  await active(page, 'Ann').tap()
  await toggle(page, 'Sort').tap()
  await phone.finger.drag(button(page, 'Reorder Mia'), { by: { y: -250 } })
  await expect.poll(() => phone.query('select name from members_v2 order by sort limit 1')).toEqual([{ name: 'Mia' }])

  await phone.restart()
  await expect(dayInMarch(page, 3)).toHaveAccessibleName(/Period/)
  await openSettings(page)
  await expect.poll(() => order(page)).toEqual(['Mia', 'Me', 'Ann'])
  expect((await new AxeBuilder({ page }).withTags(['wcag2a']).analyze()).violations).toEqual([])

  await toggle(page, 'Delete').tap()
  for (const name of ['Ann', 'Mia']) {
    await button(page, `Delete ${name}`).tap()
    await answer(page, `Are you sure you want to delete ${name} ?`)
  }
  await expect(active(page, 'Me')).toBeChecked()
  await button(page, 'Delete Me').tap()
  await answer(page, 'At least one member must remain')
  expect(await order(page)).toEqual(['Me'])
  await goHome(page)
  await expect(dayInMarch(page, 3)).toHaveAccessibleName('3 March')
})

test('her name and lengths reach the card, the running period and the prediction', async ({ phone }) => {
  const page = await phone.start({ history: { periods: ['2026-03-13'] } })
  await openMember(page, 'Me')
  await row(page, 'Nickname').tap()
  await page.getByRole('textbox').fill('Lena')
  await answer(page, 'Nickname')
  await choose(page, 'Period Length', 'Select Duration Days', '7')
  await choose(page, 'Cycle Length', 'Select Cycle Length', '26')
  await expect(row(page, 'Max Cycle Length')).toContainText('52')
  await choose(page, 'Max Period Length', 'Select Max Duration Days', '12')
  await choose(page, 'Cycle Display As', 'Set Cycle Display Content', 'Luteal')
  await toggle(page, 'Minor').tap()
  await expect(toggle(page, 'Minor')).toBeChecked()
  await goHome(page, 2)
  await expect(dayInMarch(page, 19)).toHaveAccessibleName(/Period/)
  expect(await phone.rows('periods_v2')).toMatchObject([{ end_date: '2026-03-19' }])
  await expect(dayInMarch(page, 31)).toHaveAccessibleName(/Luteal/)

  await phone.restart()
  await openSettings(page)
  await expect(card(page, 'Lena')).toContainText(
    /Cycle26daysPeriod7daysMax Cycle52daysMax Period12days.*DisplayLutealAgeMinor/,
  )
})

test('the chance of the next period and the intelligent prediction go together', async ({ phone }) => {
  const page = await phone.start({ history: { periods: ['2025-12-31', '2026-01-28', '2026-02-25'] } })
  const tickNextPeriod = async () => {
    await row(page, 'Display Beside Date').tap()
    await page.getByRole('radio', { name: 'Day of Period' }).tap()
    await page.getByRole('checkbox', { name: 'Next Period Chance' }).tap()
    await answer(page, 'Day of Period')
  }
  await openMember(page, 'Me')
  await tickNextPeriod()
  await answer(page, 'automatically enable Intelligent prediction', 'Cancel')
  await expect(row(page, 'Display Beside Date')).toContainText('None')
  await tickNextPeriod()
  await answer(page, 'automatically enable Intelligent prediction')
  await expect(row(page, 'Display Beside Date')).toContainText('Day of Period/ Next Period Chance')
  await expect(row(page, 'Cycle prediction')).toContainText('Intelligent prediction')

  await phone.restart()
  await expect(dayInMarch(page, 2)).toHaveAccessibleName(/day 6/)
  await expect(dayInMarch(page, 25)).toHaveAccessibleName(/%/)
  await openMember(page, 'Me')
  await choose(page, 'Cycle prediction', 'Cycle prediction', 'Average (28 days)')
  await expect(row(page, 'Display Beside Date')).toHaveText(/Day of Period$/)
})

test('the clock time of a start is asked for once she wants it, and the longest cycle is her own', async ({
  phone,
}) => {
  const page = await phone.start({ history: {} })
  await openMember(page, 'Me')
  await toggle(page, 'Log Start Time').tap()
  await choose(page, 'Max Cycle Length', 'Select Max Cycle Length', '54')
  await choose(page, 'Cycle Length', 'Select Cycle Length', '29')
  await expect(row(page, 'Cycle Length')).toContainText('29')
  await expect(row(page, 'Max Cycle Length')).toContainText('54')

  // The second of two taps that arrive together must not close the member list as well.
  await button(page, 'Back')
    .last()
    .evaluate((back: HTMLElement) => {
      back.click()
      back.click()
    })
  await expect(card(page, 'Me')).toContainText('Max Cycle54')
  await goHome(page)
  await button(page, 'Start').tap()
  await expect(page.getByRole('dialog')).toContainText('Log Period Start Time')
})

test('a long name shrinks on its card, and only a sign that no text has fetches the uncut face', async ({ phone }) => {
  const name = 'Annabelle Clementine Smith'
  const page = await phone.start({ history: { name, members: [{ name: '小月' }] } })
  const uncutFaces = () =>
    page.evaluate(() => [...document.fonts].filter((face) => /Whole/.test(face.family) && face.status !== 'unloaded'))
  await openSettings(page)
  const line = card(page, name).getByText(name)
  await expect.poll(() => line.evaluate((text) => text.scrollWidth - text.clientWidth)).toBe(0)
  await expect(line).not.toHaveCSS('font-size', '16px')
  expect(await uncutFaces()).toEqual([])

  await button(card(page, name), /Details/).tap()
  await row(page, 'Nickname').tap()
  await page.getByRole('textbox').fill('歐娜')
  await expect.poll(uncutFaces).not.toEqual([])
})

test('the mode of one member changes, and takes her cycle rows away', async ({ phone }) => {
  const page = await phone.start({ history: family })
  await openMember(page, 'Ann')
  await row(page, 'Mode Setting').tap()
  const noPeriod = page.getByRole('radio', { name: /^No Period Mode/ })
  await noPeriod.tap()
  await expect(noPeriod).toBeChecked()
  await button(page, 'Back').last().tap()
  await expect(row(page, 'Mode Setting')).toContainText('No Period Mode')
  await expect(row(page, 'Cycle Length')).toHaveCount(0)

  await phone.restart()
  await openSettings(page)
  await expect(card(page, 'Ann')).toContainText('ModeNo Period')
  await expect(card(page, 'Me')).toContainText('ModePeriod')
})

test('a member whom she may only read shows her settings and offers none, and can be left offline', async ({
  phone,
}) => {
  const page = await phone.start({
    history: { members: [{ name: 'Ann', sharedBy: { userName: 'Bea', writable: false } }] },
  })
  await openMember(page, 'Ann @ Bea')
  await expect(page.getByText('Readonly')).toBeVisible()
  await expect(toggle(page, 'Minor')).toBeDisabled()
  await expect(page.getByText('Days between period starts')).toBeVisible()
  await expect(button(page, /^(Nickname|Gender|Mode Setting|Cycle Length)/)).toHaveCount(0)

  await button(page, 'Back').last().tap()
  await page.getByRole('radio', { name: 'Viewing: Ann @ Bea' }).tap()
  phone.network.drop('*')
  await toggle(page, 'Delete').tap()
  await button(page, 'Delete Ann @ Bea').tap()
  await answer(page, 'Are you sure you want to delete Ann@Bea ?')
  await expect.poll(() => order(page)).toEqual(['Me'])
  await expect.poll(() => phone.network.sent('quitMemberInvite')).toHaveLength(1)
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(active(page, 'Me')).toBeChecked()
})

test('on a full disk her members stay as they were, and she is told', async ({ phone }) => {
  const page = await phone.start({ history: family })
  await (await Disk.of(page)).fail('members_v2')
  await openSettings(page)
  await toggle(page, 'Sort').tap()
  await button(page, 'Reorder Me').press('ArrowDown')
  await answer(page, 'Notice')
  await toggle(page, 'Delete').tap()
  await button(page, 'Delete Mia').tap()
  await answer(page, 'Are you sure')
  await answer(page, 'Save Failed')
  expect(await order(page)).toEqual(['Me', 'Mia', 'Ann'])

  await toggle(page, 'Delete').tap()
  await button(card(page, 'Me'), /Details/).tap()
  await choose(page, 'Gender', 'Select Gender', 'Male')
  await answer(page, 'Operation failed')
  await expect(row(page, 'Gender')).toContainText('Female')
  await row(page, 'Mode Setting').tap()
  await page.getByRole('radio', { name: /^Health Mode/ }).tap()
  await answer(page, 'Operation failed')
  await expect(page.getByRole('radio', { name: /^Period Mode/ })).toBeChecked()
})
