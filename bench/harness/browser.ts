import type { Locator, Page } from '@playwright/test'

/**
 * Leaves the page a quarter of the processor, which is about a cheap phone. It lasts across restarts, until the function
 * that it returns is called.
 */
export async function slowDown(page: Page): Promise<() => Promise<unknown>> {
  const session = await page.context().newCDPSession(page)
  const setRate = (rate: number) => session.send('Emulation.setCPUThrottlingRate', { rate })
  await setRate(4)
  return () => setRate(1)
}

/** The time from each frame to the next while `action` runs, in whole milliseconds. At full speed each is 17. */
export async function frameTimes(page: Page, action: () => Promise<unknown>): Promise<number[]> {
  const recorder = await page.evaluateHandle(() => {
    const state = { frames: Array<number>(), request: 0 }
    state.request = requestAnimationFrame(function note(time) {
      state.frames.push(time)
      state.request = requestAnimationFrame(note)
    })
    return state
  })
  await action()
  return recorder.evaluate(({ frames, request }) => {
    cancelAnimationFrame(request)
    // Three frames of 16.7 ms are 50, not the 50.1 that the browser sometimes says.
    return frames.slice(1).map((time, index) => Math.round(time - frames[index]!))
  })
}

/** What the page's script holds on to, in megabytes. */
export async function heapSize(page: Page): Promise<number> {
  const session = await page.context().newCDPSession(page)
  await session.send('HeapProfiler.collectGarbage')
  return (await session.send('Runtime.getHeapUsage')).usedSize / 1e6
}

/** From the lifting of the finger until the frame that shows the selector `outcome` has been painted. */
export async function timeTap(target: Locator, outcome: string): Promise<number> {
  const watch = await target.evaluateHandle(
    (element, selector) => ({
      time: new Promise<number>((resolve) => {
        let lifted = 0
        element.addEventListener('pointerup', () => (lifted = performance.now()))
        new MutationObserver((_, observer) => {
          if (!document.querySelector(selector)) return
          observer.disconnect()
          requestAnimationFrame(() => setTimeout(() => resolve(performance.now() - lifted)))
        }).observe(document.body, { subtree: true, childList: true, attributeFilter: ['aria-label'] })
      }),
    }),
    outcome,
  )
  await target.tap()
  const time = await watch.evaluate(({ time }) => time)
  await target.page().waitForTimeout(500)
  return time
}

/** From the click to the end of the frame that shows `drawn`, by the page's own clock. */
export function timeOpening(tab: Locator, drawn: string): Promise<number> {
  return tab.evaluate(async (element: HTMLElement, selector) => {
    const start = performance.now()
    element.click()
    do await new Promise(requestAnimationFrame)
    while (!document.querySelector(selector))
    await new Promise((resolve) => setTimeout(resolve))
    return performance.now() - start
  }, drawn)
}
