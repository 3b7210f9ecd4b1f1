/*
 * Opens the routes and their tabs on each kind of phone, with ten years of history, and runs the
 * phone's checks on every screen. One phone serves a whole run, so each route opens on top of what
 * the earlier ones left.
 */
import { expect, test } from 'vitest'

import { tenYears } from '@/shell/testing/tenYears'

import { startPhone } from './NativePhone'
import { ENLARGED_LETTERS, LARGE_LETTERS, PHONES } from './phones'

test.for([...PHONES, ...ENLARGED_LETTERS, ...LARGE_LETTERS])(
  '$os, $size, letters × $fontScale: every main tab and every route, with all their tabs',
  async (options) => {
    // The small phones are signed in.
    const account = options.size === 'small' ? {} : undefined
    const phone = await startPhone({ ...options, history: { ...tenYears(), account } })
    const params = phone.inside.samples().getSampleParams(phone.services)

    await phone.check('Home')
    await phone.checkTabs('Main')
    for (const route of phone.routes.filter((name) => name !== 'Index')) {
      await phone.open(route, params[route])
      // A soft failure is recorded and the remaining routes are still visited.
      expect.soft(phone.route).toBe(route)
      await phone.check(route)
      await phone.checkTabs(route)
    }
  },
)
