import type { Phone } from '../../e2e/phone'
import { slowDown } from './browser'
import { percentile } from './figures'

/** Single starts spread widely, so a median needs many. */
const ROUNDS = 25
const SETTLING_MS = 6000

/**
 * For each phone, slowed, the median time from the start of the page until today's cell is there. They take turns, so
 * that other work of the machine slows all of them alike.
 */
export async function timeStarts(phones: readonly Phone[]): Promise<number[]> {
  // The browser keeps what it has compiled only for a page that has been open for some time, as hers has.
  await phones[0]?.page.waitForTimeout(SETTLING_MS)
  const runs = []
  for (const phone of phones) runs.push({ timeStart: await watchStarts(phone), times: Array<number>() })
  for (let round = 0; round < ROUNDS; round++) {
    for (const { timeStart, times } of runs) times.push(await timeStart())
  }
  return runs.map(({ times }) => percentile(times, 0.5))
}

async function watchStarts(phone: Phone): Promise<() => Promise<number>> {
  const { page } = phone
  await page.addInitScript(() => {
    new MutationObserver((_, observer) => {
      if (!document.querySelector('[aria-label^="15 March"]')) return
      observer.disconnect()
      Object.assign(window, { calendarShownAt: performance.now() })
    }).observe(document, { childList: true, subtree: true })
  })
  return async () => {
    // Slowing a page down takes the processor from the others, also while it rests.
    const speedUp = await slowDown(page)
    await phone.restart()
    const time = Number(await (await page.waitForFunction('window.calendarShownAt')).jsonValue())
    await speedUp()
    await page.goto('about:blank')
    return time
  }
}
