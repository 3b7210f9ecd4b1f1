/*
 * Checks when the rating dot and the Discovery dot appear, by starting a whole test app with a
 * given history and moving the clock day by day.
 */
import { afterEach, describe, expect, test, vi } from 'vitest'

import { startTestApp, type TestApp } from '@/shell/testing/startTestApp'

/**
 * Without a zone this is read as local time, as are the days in dottedDays.
 */
const now = '2026-03-01T22:00'
const at = (time: string) => new Date(time).getTime()
const praise = { inited: true, initTime: at('2025-01-01T10:00'), okTime: 0, okVersion: '', cancelTime: 0 }

// The replaced Math.random and the time zone would otherwise carry over into later tests.
afterEach(() => {
  vi.restoreAllMocks()
  vi.unstubAllEnvs()
})

/** Of the next `count` days, those on which the tab has a dot just after midnight. */
function dottedDays(app: TestApp, tabKey: string, count: number): number[] {
  // Day 0 is the starting day itself, hence count + 1 entries. Days past the end of the month roll
  // over into the next. The clock stays at the last day asked about.
  return Array.from({ length: count + 1 }, (_, day) => day).filter((day) => {
    vi.setSystemTime(new Date(2026, 2, 1 + day, 0, 10))
    return app.BadgeService.shouldShowTabBadge(tabKey)
  })
}

describe('the dot that asks for a rating', () => {
  test('has its state made once by the first question, after the drawing, and shows from the next day', async () => {
    const app = await startTestApp({ now, history: {} })
    const onChange = vi.fn()
    app.manager.store.subscribe(onChange)
    // Asking happens during rendering, so neither question may change the store. The single change
    // counted after settling shows that the second question did not queue another state.
    expect([1, 2].map(() => app.BadgeService.shouldShowItemBadge('praise'))).toEqual([false, false])
    expect(onChange).not.toHaveBeenCalled()
    await app.phone.settle()
    expect(onChange).toHaveBeenCalledTimes(1)
    expect(dottedDays(await app.restart(), 'Me', 3)).toEqual([1, 2, 3])
  })

  test('returns every eighth day after a no, also across a change of the clocks', async () => {
    vi.stubEnv('TZ', 'America/New_York')
    const app = await startTestApp({ now, history: { settings: { badgeStates: { praise } } } })
    await app.BadgeService.cancelPraise()
    // The no falls late on day 0, and New York's clocks go forward on day 7, before the first
    // return. The steps of 8 still hold.
    expect(dottedDays(app, 'Me', 50)).toEqual([9, 17, 25, 33, 41, 49])
  })

  test('stays away for the version that she has rated', async () => {
    const app = await startTestApp({ now, history: { settings: { badgeStates: { praise } } } })
    await app.BadgeService.doPraise()
    expect(dottedDays(app, 'Me', 100)).toEqual([])
  })

  test('leaves her alone for 23 days after she rated an earlier version', async () => {
    // The version here has to differ from the app's own, or the dot would stay away altogether.
    const badgeStates = { praise: { ...praise, okTime: at(now), okVersion: '5.4.0' } }
    const app = await startTestApp({ now, history: { settings: { badgeStates } } })
    expect(dottedDays(app, 'Me', 24)).toEqual([23, 24])
  })
})

describe('the Discovery dot', () => {
  test('is on one application, chosen by the day of the month, unless she has switched it off', async () => {
    const app = await startTestApp({ now: '2026-03-14T10:00', history: {} })
    const dotted = () =>
      app.AdService.getVeltoApps('appHome').flatMap(({ appKey }) =>
        app.BadgeService.shouldShowAppBadge(appKey) ? appKey : [],
      )
    expect(dotted()).toEqual(['sleep'])
    await app.BadgeService.saveSetting('showDiscoveryBadge', false)
    expect(dotted()).toEqual([])
  })

  test.each([
    [0, [7, 8, 9, 10]],
    [0.99, [10]],
  ])('stays away for seven to ten days after she opened any (chance %d)', async (chance, days) => {
    // The quiet time is drawn once while the app starts, so the mock must come first. A chance of
    // 0 gives 7 + 0 days, and 0.99 gives 7 + floor(3.96) = 10.
    vi.spyOn(Math, 'random').mockReturnValue(chance)
    const app = await startTestApp({ now, history: {} })
    await Promise.all([app.BadgeService.clickBadge('words'), app.BadgeService.clickBadge('homeIcon')])
    expect(dottedDays(app, 'Discovery', 10)).toEqual(days)
  })

  test('stays, and nothing fails, when her tap cannot be saved', async () => {
    const app = await startTestApp({ now, history: {} })
    // Makes writes to the settings table fail. The service catches the error, so the await below
    // does not reject, and the click time never counts.
    app.phone.failStatements(/^(insert|update).* settings_v2/)
    await app.BadgeService.clickBadge('words')
    expect(app.BadgeService.shouldShowTabBadge('Discovery')).toBe(true)
  })
})
