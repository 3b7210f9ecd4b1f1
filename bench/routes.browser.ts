import type { Page } from '@playwright/test'

import { tenYears } from '@/shell/testing/tenYears'

import { test } from '../e2e/phone'
import { slowDown } from './harness/browser'
import { percentile, report } from './harness/figures'

const ROUNDS = 3
/** A screen that has not grown for this long is whole, and its slide and opening scroll are over. */
const QUIET_MS = 900
/** Three frames of 16.7 ms. */
const LONGEST_FRAME_MS = 50
/**
 * Signed out, the sync page asks at once for the sign-in. The dialog makes all that lies under it inert, and the browser
 * then has to style the whole page anew within one frame. A phone has no such step.
 */
const LONGEST_FRAMES_MS = new Map([['SyncIndex', 67]])

interface Opening {
  untilMoving: number
  longestFrame: number
  untilWhole: number
}

test('the first screen after a start', async ({ phone }) => {
  test.setTimeout(300_000)
  const page = await phone.start({ history: tenYears() })
  await slowDown(page)
  const times = Array<number>()
  for (let start = 0; start < 9; start++) {
    await phone.restart()
    await page.waitForTimeout(2000)
    times.push((await timeRoute(page, 'AddEvent')).untilMoving)
  }
  const value = percentile(times, 0.5)
  report({ name: 'The first screen after a start begins to move, slowed', value, unit: 'ms', atMost: 100 })
})

test('opening every route with ten years of records', async ({ phone }) => {
  test.setTimeout(900_000)
  const page = await phone.start({ history: tenYears() })
  await slowDown(page)
  const routes = await page.evaluate(() => listRoutes().map(({ name }) => name))
  const openings = new Map(routes.filter((name) => name !== 'Index').map((name) => [name, Array<Opening>()]))

  for (let round = 0; round < ROUNDS; round++) {
    // A screen's modules run when it is first opened, and each round pays for that.
    await phone.restart()
    // The navigator's own first run has a figure above. (So of all screens, only this one is no longer new.)
    await timeRoute(page, 'Notes')
    await page.evaluate(() => closeRoutes())
    await page.waitForTimeout(700)
    for (const [route, times] of openings) {
      times.push(await timeRoute(page, route))
      await page.evaluate(() => closeRoutes())
      await page.waitForTimeout(700)
    }
  }

  for (const [route, times] of openings) {
    const median = (key: keyof Opening) =>
      percentile(
        times.map((opening) => opening[key]),
        0.5,
      )
    report({ name: `${route} begins to move, slowed`, value: median('untilMoving'), unit: 'ms', atMost: 100 })
    const atMost = LONGEST_FRAMES_MS.get(route) ?? LONGEST_FRAME_MS
    report({ name: '  its longest frame from then on', value: median('longestFrame'), unit: 'ms', atMost })
    report({ name: '  until its last part is built', value: median('untilWhole'), unit: 'ms' })
  }
})

function timeRoute(page: Page, route: string): Promise<Opening> {
  return page.evaluate(
    async ([name, quiet]) => {
      const { params } = listRoutes().find((each) => each.name === name)!
      // The screen underneath moves as the new one comes. Its style is read, because measuring would cause a layout.
      let beneath = document.querySelector<HTMLElement>('[role=tablist]')!
      while (!beneath.style.transform.includes('translateX')) beneath = beneath.parentElement!
      const atRest = beneath.style.transform

      // React hurries what a click asks for, as it would for her tap.
      const button = document.createElement('button')
      button.addEventListener('click', () => openRoute(name, params))
      const tapped = performance.now()
      button.click()

      let [moved, grown, last, longestFrame] = [NaN, tapped, NaN, 0]
      const watcher = new MutationObserver((changes) => {
        if (changes.some(({ addedNodes }) => addedNodes.length > 0)) grown = performance.now()
        if (beneath.style.transform !== atRest) moved ||= performance.now()
      })
      watcher.observe(beneath, { attributeFilter: ['style'] })
      watcher.observe(document.body, { childList: true, subtree: true })
      while (performance.now() < grown + quiet) {
        const time = await new Promise(requestAnimationFrame)
        if (moved) longestFrame = Math.max(longestFrame, time - last)
        last = time
      }
      watcher.disconnect()
      if (!moved) throw new Error(`${name} has not slid in`)
      // Frames last a multiple of 16.7 ms, and three of them are 50.
      return { untilMoving: moved - tapped, longestFrame: Math.round(longestFrame), untilWhole: grown - tapped }
    },
    [route, QUIET_MS] as const,
  )
}
