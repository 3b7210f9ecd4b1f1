/*
 * Compares the start of Home on three phones with ten years of records: signed out, signed in, and
 * signed in with its network held. The signed-out phone is the yardstick, so both limits are
 * ratios, which hold on a fast machine as on a slow one.
 */
import { tenYears } from '@/shell/testing/tenYears'

import { test } from '../e2e/phone'
import { report } from './harness/figures'
import { timeStarts } from './harness/starts'

test('the start when she is signed in', async ({ phone }) => {
  await phone.start({ history: tenYears() })
  const answered = await phone.another({ history: { ...tenYears(), account: { name: 'ada' } } })
  const unanswered = await phone.another({ history: { ...tenYears(), account: { name: 'mia' } } })
  unanswered.network.hold('*')

  // The medians come back in the order in which the phones go in.
  const [signedOut = NaN, signedIn = NaN, silent = NaN] = await timeStarts([phone, answered, unanswered])
  report({ name: 'Home when signed in, against signed out', value: signedIn / signedOut, unit: '×', atMost: 1.05 })
  report({ name: '  with a server that does not answer', value: silent / signedOut, unit: '×', atMost: 1.05 })
})
