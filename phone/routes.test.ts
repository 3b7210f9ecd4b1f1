import { expect, test } from 'vitest'

import { tenYears } from '@/shell/testing/tenYears'

import { startPhone } from './NativePhone'
import { LARGE_LETTERS, PHONES } from './phones'

test.for([...PHONES, LARGE_LETTERS])(
  '$os, $size, letters × $fontScale: every route, and each of its tabs',
  async (options) => {
    // One phone of each system is signed in.
    const account = options.size === 'small' ? {} : undefined
    const phone = await startPhone({ ...options, history: { ...tenYears(), account } })
    const params = phone.inside.samples().getSampleParams(phone.services)

    for (const route of phone.routes.filter((name) => name !== 'Index')) {
      await phone.open(route, params[route])
      expect.soft(phone.route).toBe(route)
      await phone.check(route)
      await phone.checkTabs(route)
    }
  },
)
