/*
 * Scans the text of the running application for words and dates that wrap onto a second line, and
 * measures on a small screen whether a button keeps clear of the legend. The scanning tests bring
 * a screen into the wanted state, wait for a text on it and only then scan. That wait has to come
 * first, because the scan is a single look that does not retry.
 */
import type { Page } from '@playwright/test'

import { EventType } from '@/domain/events/EventType'
import type { History } from '@/shell/testing/History'

import { expect, test } from './phone'
import { button, tab } from './phone/controls'

const { Sex, Abdomen } = EventType
const MASTURBATION = { day: 0, event: Sex, value: 6 }
const CONSTIPATION = { day: 0, event: Abdomen, value: 10 }

/** The words and dates that a line break has cut in two. */
const findBrokenWords = (page: Page) =>
  page.evaluate(() => {
    const broken: string[] = []
    const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
    for (let text = texts.nextNode(); text; text = texts.nextNode()) {
      // Chinese characters are not matched, so on a Chinese screen the scan covers its dates and
      // any Latin words.
      for (const { 0: word, index } of (text.nodeValue ?? '').matchAll(/[a-z]+|\d+(-\d+)+/gi)) {
        const range = new Range()
        range.setStart(text, index)
        range.setEnd(text, index + word.length)
        // A date such as "2026-03-15" cut after "03-" has rectangles at two heights and is
        // reported. Text that is not rendered has no rectangles and passes.
        if (new Set(Array.from(range.getClientRects(), ({ top }) => top)).size > 1) broken.push(word)
      }
    }
    return broken
  })

for (const width of [320, 390]) {
  test(`on a phone ${width} wide no word is broken in the middle`, async ({ phone }) => {
    const history = { events: [MASTURBATION, CONSTIPATION], members: [{ name: 'Grandmother' }] } satisfies History
    const page = await phone.start({ history, width, height: 700 })
    await expect(page.getByText('Masturbation')).toBeAttached()
    expect(await findBrokenWords(page)).toEqual([])

    await button(page, /^Switch member/).tap()
    await page.getByText('Grandmother').tap()
    await button(page, 'Menu').tap()
    await expect(button(page, /^Current Record/)).toContainText('Grandmother')
    expect(await findBrokenWords(page)).toEqual([])

    for (const route of ['AddEvent', 'SelectFocusEvent'] as const) {
      await phone.open(route)
      for (const [group, name] of [
        ['Symptoms', 'Constipation'],
        ['Meds', 'Progesterone'],
      ] as const) {
        await tab(page, group).tap()
        await expect(page.getByText(name, { exact: true }).last()).toBeInViewport()
        expect(await findBrokenWords(page)).toEqual([])
      }
    }
  })
}

test('no question breaks its date at a hyphen', async ({ phone }) => {
  // Days count from the phone's today, 15 March 2026 by default, so -9 is 6 March.
  const resumed = { mode: 'noPeriod', phases: [{ type: 'noPeriod', start: -9 }] } satisfies History
  const page = await phone.start({ history: resumed })
  await button(page, 'Period Resumes').tap()
  await expect(page.getByText('Did your period return on 2026-03-15?')).toBeVisible()
  expect(await findBrokenWords(page)).toEqual([])

  // A second start closes the first phone's page, so from here on `phone.page` must be used in
  // place of `page`.
  await phone.start({ history: { periods: [-8] }, locale: 'zh_CN' })
  // The recorded period starts on 7 March (15 - 8). Starting one on the 5th and merging the two
  // moves that start, so undoing it offers the 7th again.
  await button(phone.page, /^三月5日/).tap()
  await button(phone.page, '月经开始').tap()
  await button(phone.page, '合并').tap()
  await button(phone.page, '取消开始').tap()
  await expect(phone.page.getByText('恢复为「2026-03-07」')).toBeVisible()
  expect(await findBrokenWords(phone.page)).toEqual([])
})

test('in Chinese, the way back to today leaves the legend free on the smallest phone', async ({ phone }) => {
  const page = await phone.start({ history: { periods: [-30] }, locale: 'zh_CN', width: 320, height: 568 })
  await button(page, /^三月12日/).tap()
  const today = page.getByRole('button', { name: '回到今天' })
  await expect(today).toBeInViewport({ ratio: 1 })
  const arrow = button(page, /^经期 预测经期/)
    .locator('[style*="background-image"]')
    .last()
  // Both boxes are read once, without retrying, after the button is known to be wholly in view.
  const [tip, edge] = [await arrow.boundingBox(), await today.boundingBox()]
  expect(tip!.x + tip!.width).toBeLessThan(edge!.x)
})
