import { expect, test } from 'vitest'

import { tenYears } from '@/shell/testing/tenYears'

import { startPhone } from './NativePhone'
import { ENLARGED_LETTERS, LARGE_LETTERS, PHONES } from './phones'

/** The controls of Home that bring up a drawer, a menu or a picker. */
const OPENERS = {
  menu: 'Menu',
  panels: 'More',
  month: /^2026-03/,
  modes: /^Mode Selection/,
  members: /^Switch member/,
  details: 'Details',
}

test.for([...PHONES, ...ENLARGED_LETTERS, ...LARGE_LETTERS])(
  '$os, $size, letters × $fontScale: the panels and drawers of Home',
  async (options) => {
    const phone = await startPhone({ ...options, locale: 'en-US', history: tenYears() })
    for (const [title, name] of Object.entries(OPENERS)) {
      await phone.tap(name)
      expect(phone.all('dialog'), title).not.toEqual([])
      await phone.check(`Home ${title}`)
      await phone.dismiss()
    }

    // The panels for which the header has no room.
    for (const name of ['Cycle', 'Weight', 'Temperature'].filter((each) => phone.all('tab', each).length === 0)) {
      await phone.tap('More')
      await phone.tap(name)
      await phone.check(`Home ${name}`)
    }
  },
)

test.for(PHONES)('$os, $size: the lock screen, in Chinese', async (options) => {
  const passLock = { on: true, password: '0'.repeat(32), errorCount: 0 }
  const phone = await startPhone({ ...options, locale: 'zh-CN', history: { settings: { passLock } } })
  expect(phone.all('status')).toHaveLength(1)
  expect(phone.all('tab')).toEqual([])
  await phone.check('Locked')
})
