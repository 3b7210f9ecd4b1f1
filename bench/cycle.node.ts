/*
 * Times the cycle engine on phones with ten and with thirty years of records. `prepare` gives each
 * phone the same four pieces of work, and the test runs each piece on both in turn. Ten years must
 * keep within a time, and thirty within a ratio to ten, which shows work that grows faster than
 * the records.
 */
import { test } from 'vitest'

import { CycleRecords } from '@/engine/cycle/CycleRecords'
import { startPeriod } from '@/engine/cycle/periods/periodChanges'
import { startPhase } from '@/engine/cycle/phases/phaseStarts'
import { ForecastCache } from '@/engine/cycle/prediction/ForecastCache'
import { predictPeriods } from '@/engine/cycle/prediction/predictPeriods'
import { DAY_MS } from '@/framework/dates/DateTimeUtil'
import { startTestApp } from '@/shell/testing/startTestApp'
import { tenYears } from '@/shell/testing/tenYears'

import { medianTimes, report } from './harness/figures'

/**
 * `as const` keeps each `work` a literal type, so that `ten[work]` below can pick a function. Each
 * must be a key of what `prepare` returns.
 */
const FIGURES = [
  { work: 'month', name: 'The marks of a month', atMost: 4 },
  { work: 'cold', name: 'The forecast from cold, half a year overdue', atMost: 30 },
  { work: 'cached', name: 'The forecast from its cache', atMost: 1 },
  { work: 'commands', name: 'Working out a period start and a phase start', atMost: 2 },
] as const

/** Under the method "ai", which is the most work. */
async function prepare(years: number) {
  const history = { ...tenYears({ years }), setting: { predictionMethod: 'ai' } } as const
  const { PeriodService: service } = await startTestApp({ history })
  const records = new CycleRecords(service)
  return {
    month: () => service.getMonthMarkedDates(Date.now() - 60 * DAY_MS),
    cold() {
      const current = records.getHistory(null)
      // A new cache for each run, or the later runs would find what the first one had worked out.
      return predictPeriods({ ...current, today: current.today + 200, forecasts: new ForecastCache() }, 1)
    },
    // With 101 rounds, a first call that had to fill the cache would not move the median.
    cached: () => service.getPredictPeriods(),
    commands() {
      const current = records.getHistory(null)
      return [startPeriod(current, current.today, false), startPhase(current, 'noPeriod', current.now, {})]
    },
  }
}

test('the cycle engine', async () => {
  const [ten, thirty] = [await prepare(10), await prepare(30)]
  for (const { work, name, atMost } of FIGURES) {
    // If ten years take 2 ms and thirty take 6, the ratio is 3 and passes; a quadratic step would
    // bring it near 9.
    const times = await medianTimes({ ten: ten[work], thirty: thirty[work] }, 101)
    report({ name, value: times.ten, unit: 'ms', atMost })
    // In proportion is 3; the rest is room for noise.
    report({ name: '  thirty years against ten', value: times.thirty / times.ten, unit: '×', atMost: 3.4 })
  }
})
