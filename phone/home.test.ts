import { expect, test } from 'vitest'

import { tenYears } from '@/shell/testing/tenYears'

import { startPhone } from './NativePhone'
import { PHONES } from './phones'

/** The controls of Home that bring up a drawer, a menu or a picker. */
const OPENERS = {
  menu: 'Menu',
  panels: 'More',
  month: /^2026-03/,
  modes: /^Mode Selection/,
  members: /^Switch member/,
  details: 'Details',
}

test.for(PHONES)('$os, $size: every main tab, and the panels and drawers of Home', async (options) => {
  const phone = await startPhone({ ...options, history: tenYears() })
  await phone.check('Home')
  await phone.checkTabs('Main')

  await phone.tap('Quorvane', 'tab')
  await phone.tap('Calendar', 'tab')
  for (const [title, name] of Object.entries(OPENERS)) {
    await phone.tap(name)
    expect(phone.all('dialog'), title).not.toEqual([])
    await phone.check(`Home ${title}`)
    await phone.dismiss()
  }
})
