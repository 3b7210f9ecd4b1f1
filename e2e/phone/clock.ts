import type { Page } from '@playwright/test'

import type { Clock } from '../../server/Clock'

declare global {
  var phoneClock: { offset: number; intervals: Map<number, () => void> }
}

/**
 * Shifts the page's dates and leaves timers and animation frames real. Playwright's own clock replaces those too, and
 * movement is then no longer what a person would see.
 */
function shiftDates(offset: number): void {
  if (globalThis.phoneClock) {
    phoneClock.offset = offset
    return
  }
  globalThis.phoneClock = { offset, intervals: new Map() }

  const realNow = Date.now
  const now = () => realNow() + phoneClock.offset
  Date.now = now
  globalThis.Date = new Proxy(Date, {
    construct: (RealDate, args, target) => Reflect.construct(RealDate, args.length ? args : [now()], target),
  })

  window.setInterval = new Proxy(window.setInterval, {
    apply(set, _, args) {
      const id = Reflect.apply(set, window, args)
      phoneClock.intervals.set(id, args[0])
      return id
    },
  })
  window.clearInterval = new Proxy(window.clearInterval, {
    apply(clear, _, args) {
      phoneClock.intervals.delete(args[0])
      Reflect.apply(clear, window, args)
    },
  })
}

/**
 * Sets the clock of this page, of all later ones and of the server. Code that polls the clock runs at once, as on a
 * phone that wakes.
 */
export async function setClock(page: Page, localTime: string, serverClock: Clock): Promise<void> {
  // The page reads the text, because it is the one in the phone's time zone.
  const time = await page.evaluate((text) => new Date(text.includes('T') ? text : `${text}T10:00`).getTime(), localTime)
  if (Number.isNaN(time)) throw new Error(`Not a time: ${localTime}`)
  serverClock.set(time)
  const offset = time - Date.now()
  await page.context().addInitScript(shiftDates, offset)
  await page.evaluate(shiftDates, offset)
  await page.evaluate(() => new Map(phoneClock.intervals).forEach((poll) => poll()))
}

/** Runs in the page. At full speed, a busy machine has no frame to spare between the halves of a double tap. */
export function slowMotion(factor: number) {
  const [realNow, start] = [Date.now, Date.now()]
  Date.now = () => start + Math.floor((realNow() - start) / factor)
  window.setTimeout = new Proxy(window.setTimeout, {
    apply: (set, _, [run, delay = 0]) => Reflect.apply(set, window, [run, delay * factor]),
  })
}

/** For what comes by sync: the first round is five seconds after the start. */
export const inTime = { timeout: 30_000 }
