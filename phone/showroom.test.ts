/*
 * Walks through the showroom on each phone in PHONES, calling phone.check on each section and on
 * whatever its buttons open, then going back so that the next section's button is there to tap. A
 * second test types into the number pad and reads what was announced and felt.
 */
import { expect, test } from 'vitest'

import { announced } from './modules/accessibility'
import { felt } from './modules/haptics'
import { startPhone } from './NativePhone'
import { PHONES } from './phones'
import { nameOf } from './screen/View'

/** Every button of these opens something. */
const OPENING = ['Menus', 'Dialogs', 'Pickers']

test.for(PHONES)('$os, $size: every section of the showroom, and each dialog, picker and menu', async (options) => {
  const phone = await startPhone({ ...options, root: 'showroom' })
  const sections = phone
    .all('button')
    .map(nameOf)
    .filter((name) => /^[A-Z]/.test(name))
  // An empty list would let the loop below pass without a single check.
  expect(sections).toEqual(expect.arrayContaining(OPENING))

  for (const section of sections) {
    await phone.tap(section)
    await phone.check(`Showroom ${section}`)
    // Sections outside OPENING give an empty list here, so only their own page is checked.
    const buttons = phone.all('button').filter((button) => OPENING.includes(section) && nameOf(button) !== 'Back')
    for (const button of buttons) {
      await phone.tap(button)
      await phone.check(`Showroom ${section} ${nameOf(button)}`)
      if (phone.all('dialog').length > 0) await phone.dismiss()
      // Some stay until they are answered.
      if (phone.all('dialog').length > 0) await phone.tap('Cancel')
    }
    await phone.tap(phone.all('button', 'Back')[0]!)
  }
})

test('the number pad ticks at each key and says each new number, not the one it opens with', async () => {
  const phone = await startPhone({ root: 'showroom' })
  for (const name of ['Dialogs', 'Whole number', '7', '2']) await phone.tap(name)
  expect(phone.kept(announced)).toEqual(['7', '72'])
  expect(phone.kept(felt)).toHaveLength(2)
})
