/*
 * Times the way from 120 recognised items to a merged history, without a browser. The items are
 * normalised against the periods already recorded, turned into day numbers and merged. Starting
 * the app and reading its history stay outside the timed part.
 */
import { test } from 'vitest'

import { CycleRecords } from '@/engine/cycle/CycleRecords'
import { dateOf, dayOfDate } from '@/engine/cycle/days'
import { mergeImport } from '@/engine/cycle/periods/periodImport'
import { normalizeRecognizedPeriods } from '@/setup/import/recognizedPeriods'
import { startTestApp } from '@/shell/testing/startTestApp'
import { tenYears } from '@/shell/testing/tenYears'

import { medianTimes, report } from './harness/figures'

test('the import from a picture', async () => {
  const { PeriodService: service } = await startTestApp({ history: tenYears() })
  const history = new CycleRecords(service).getHistory(null)
  const { today, periods } = history
  // The last start lies 30 * 119 = 3570 days back, so the items spread over nearly the whole ten
  // years.
  const items = Array.from({ length: 120 }, (_, index) => ({ start: dateOf(today - 30 * index), days: 5 }))

  function work() {
    const found = normalizeRecognizedPeriods(items, periods, { today, maxDays: service.getMaxImportDays() })
    const spans = found.map(({ beginDate, endDate }) => ({ start: dayOfDate(beginDate), end: dayOfDate(endDate) }))
    return mergeImport(history, spans)
  }

  const times = await medianTimes({ work }, 51)
  report({ name: '120 recognised periods, read and merged into ten years', value: times.work, unit: 'ms', atMost: 20 })
})
