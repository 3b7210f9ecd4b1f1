import { tenYears } from '@/shell/testing/tenYears'

import { test } from '../e2e/phone'
import { percentile, report } from './harness/figures'
import { watchStarts } from './harness/starts'

test('the start when she is signed in', async ({ phone }) => {
  await phone.start({ history: tenYears() })
  const answered = await phone.another({ history: { ...tenYears(), account: { name: 'ada' } } })
  const unanswered = await phone.another({ history: { ...tenYears(), account: { name: 'mia' } } })
  unanswered.network.hold('*')

  // The phones take turns, so that whatever else the machine is doing weighs on all alike.
  const runs = []
  for (const each of [phone, answered, unanswered]) {
    runs.push({ page: each.page, timeStart: await watchStarts(each), times: Array<number>() })
  }
  for (let round = 0; round < 7; round++) {
    for (const { page, timeStart, times } of runs) {
      times.push(await timeStart())
      await page.goto('about:blank')
    }
  }

  const [signedOut = NaN, signedIn = NaN, silent = NaN] = runs.map(({ times }) => percentile(times, 0.5))
  report({ name: 'Home when signed in, against signed out', value: signedIn / signedOut, unit: '×', atMost: 1.05 })
  report({ name: '  with a server that does not answer', value: silent / signedOut, unit: '×', atMost: 1.05 })
})
