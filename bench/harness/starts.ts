import type { Phone } from '../../e2e/phone'
import { slowDown } from './browser'

/** Slows the phone. The answer restarts it, and tells the time from the start of the page until today's cell is there. */
export async function watchStarts(phone: Phone): Promise<() => Promise<number>> {
  const { page } = phone
  await page.addInitScript(() => {
    new MutationObserver((_, observer) => {
      if (!document.querySelector('[aria-label^="15 March"]')) return
      observer.disconnect()
      Object.assign(window, { calendarShownAt: performance.now() })
    }).observe(document, { childList: true, subtree: true })
  })
  await slowDown(page)
  return async () => {
    await phone.restart()
    return Number(await (await page.waitForFunction('window.calendarShownAt')).jsonValue())
  }
}
