import { test as base, expect } from '@playwright/test'

import type { WebBuild } from '../../scripts/tooling/webBuild'
import { Phone } from './Phone'

export interface BuildOption {
  build: WebBuild
}

export const test = base.extend<{ phone: Phone }, BuildOption>({
  build: ['journeys', { option: true, scope: 'worker' }],

  phone: async ({ browser, build }, provide) => {
    const phone = new Phone(browser, build)
    await provide(phone)
    await phone.close()
    // The application carries on after an uncaught error, so a journey would not notice one by itself.
    expect(phone.errors, 'uncaught errors in the application').toEqual([])
  },
})

export { expect }
export type { Phone }
