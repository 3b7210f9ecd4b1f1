/*
 * Measures the Stats tab on a slowed page: how long each view takes to appear after a restart, and
 * how smoothly the charts scroll. One test is made for each entry of the table of views, which
 * says how to choose the view and which element proves that it has been drawn. A last test scrolls
 * the strip of items without any records, as a figure to compare the charts with.
 */
import type { Page } from '@playwright/test'

import { tenYears } from '@/shell/testing/tenYears'

import { test } from '../e2e/phone'
import { frameTimes, slowDown, timeOpening } from './harness/browser'
import { percentile, report } from './harness/figures'

const ROUNDS = 3
const COLUMNS = '[data-testid=chart-columns]'

/** Each view: how it is chosen, and an element that is there once it has been drawn. */
const VIEWS = [
  { name: 'cycles', role: 'radio', choice: 'Period', drawn: `${COLUMNS} svg`, scrolls: true },
  { name: 'temperatures', role: 'radio', choice: 'Temperature', drawn: `${COLUMNS} svg`, scrolls: true },
  { name: 'sleep', role: 'radio', choice: 'Sleep', drawn: `${COLUMNS} svg`, scrolls: true },
  { name: 'blood pressure', role: 'radio', choice: 'Blood Pressure', drawn: `${COLUMNS} svg`, scrolls: true },
  { name: 'heat map', role: 'radio', choice: 'Mood', drawn: '[aria-label^="February: "]', scrolls: false },
  { name: 'year calendar', role: 'tab', choice: 'Year Calendar', drawn: '[aria-label="December"]', scrolls: false },
] as const

/**
 * The wait after the strokes is measured too, so that frames of a scroll that runs on after the
 * finger has left are counted.
 */
async function timeScrolling(page: Page, stroke: () => Promise<void>): Promise<number> {
  const frames = await frameTimes(page, async () => {
    for (let count = 0; count < 4; count++) await stroke()
    await page.waitForTimeout(1000)
  })
  return Math.max(...frames)
}

for (const { name, role, choice, drawn, scrolls } of VIEWS) {
  test(`the Stats tab on ten years: ${name}`, async ({ phone }) => {
    const page = await phone.start({ history: tenYears() })
    const tab = page.getByRole('tab', { name: 'Statistics' })
    await tab.tap()
    await page.getByRole(role, { name: choice, exact: true }).tap()
    // The choice must have taken effect before the rounds begin, because each restarts the app and
    // then waits for this view's own element. Tabs show their state as selected, radios as
    // checked.
    await page.getByRole(role, { name: choice, exact: true, [role === 'tab' ? 'selected' : 'checked']: true }).waitFor()

    await slowDown(page)
    const openings = []
    const longestFrames = []
    for (let round = 0; round < ROUNDS; round++) {
      await phone.restart()
      // The work of starting has its own figures.
      await page.waitForTimeout(1000)
      openings.push(await timeOpening(tab, drawn))
      await page.waitForTimeout(1000)
      if (scrolls)
        longestFrames.push(await timeScrolling(page, () => phone.finger.swipe({ x: 90, y: 450 }, 'right', 240)))
    }
    report({
      name: `Opening the Stats tab on ${name}, slowed`,
      value: percentile(openings, 0.5),
      unit: 'ms',
      atMost: 500,
    })
    // For a view that does not scroll the list of frames is empty and has no median to report.
    if (scrolls) {
      report({
        name: '  the longest frame of scrolling',
        value: percentile(longestFrames, 0.5),
        unit: 'ms',
        atMost: 50,
      })
    }
  })
}

// The strip builds nothing while it scrolls, so its longest frame is what the machine alone costs.
test('the strip of items, for comparison', async ({ phone }) => {
  const page = await phone.start({ history: {} })
  await page.getByRole('tab', { name: 'Statistics' }).tap()
  await page.getByRole('radio', { name: 'Diary' }).waitFor()
  await slowDown(page)
  const longestFrames = []
  // The directions alternate so that the strip does not run out at one end. A swipe starts near
  // the side it moves away from: at 340 for left, at 90 for right.
  for (const direction of ['left', 'right', 'left'] as const) {
    const from = { x: direction === 'left' ? 340 : 90, y: 195 }
    longestFrames.push(await timeScrolling(page, () => phone.finger.swipe(from, direction, 240)))
  }
  report({
    name: 'The longest frame of scrolling the strip, slowed',
    value: percentile(longestFrames, 0.5),
    unit: 'ms',
  })
})
