/*
 * Measures logging beside ten years of records: first the time from a tap to the item's new state
 * and to the answer of the disk, then the frames while the day to log opens. Listeners in the page
 * note the moments, and the test reads them after each tap. The page is slowed for the second part
 * alone, so the tap figures are at full speed.
 */
import { tenYears } from '@/shell/testing/tenYears'

import { cell, expectHome, openLog } from '../e2e/logging/logging'
import { test } from '../e2e/phone'
import { button } from '../e2e/phone/controls'
import { Disk } from '../e2e/phone/Disk'
import { frameTimes, slowDown } from './harness/browser'
import { percentile, report } from './harness/figures'

test('logging a day with ten years of records', async ({ phone }) => {
  // On a real disk: otherwise the browser keeps its files in another process's memory, which no phone does.
  const page = await phone.start({ history: tenYears(), killable: true })
  await openLog(page, 'Symptoms')
  const disk = await Disk.of(page)
  const headache = cell(page, 'Head', 'Headache')
  const times = await headache.evaluateHandle((element) => {
    // This object stays in the page and is overwritten at each tap; the test reads a snapshot of
    // it through the handle.
    const noted = { tapped: 0, shown: 0 }
    element.addEventListener('click', () => (noted.tapped = performance.now()))
    new MutationObserver(() => (noted.shown = performance.now())).observe(element, {
      attributeFilter: ['aria-checked'],
    })
    return noted
  })

  const [toShow, toDisk] = [Array<number>(), Array<number>()]
  for (let round = 0; round < 20; round++) {
    await headache.tap()
    // Without this wait the last answer could still belong to an earlier tap.
    await disk.idle()
    const { tapped, shown } = await times.jsonValue()
    toShow.push(shown - tapped)
    toDisk.push((await disk.lastAnswerTime()) - tapped)
  }
  report({ name: 'From a tap on an item to its new state', value: percentile(toShow, 0.5), unit: 'ms', atMost: 16 })
  report({ name: '  until it is on the disk', value: percentile(toDisk, 0.5), unit: 'ms', atMost: 50 })

  await phone.pressBack()
  await expectHome(page)
  await slowDown(page)
  const opening = await frameTimes(page, async () => {
    await button(page, 'Status').tap()
    await page.waitForTimeout(3000)
  })
  report({ name: 'Opening the day to log, slowed: the longest frame', value: Math.max(...opening), unit: 'ms' })
})
