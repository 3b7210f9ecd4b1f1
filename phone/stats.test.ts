/*
 * Opens the statistics with a year of history and goes through them on one phone in a fixed order,
 * where each tap builds on the screen that the last one left. The items come first, then the month
 * picker, the view by cycle, the year picker and two menus, each closed before the next is opened.
 */
import { expect, test } from 'vitest'

import { tenYears } from '@/shell/testing/tenYears'

import { startPhone } from './NativePhone'
import { PHONES } from './phones'
import { isText } from './screen/View'

const history = { ...tenYears({ years: 1 }), setting: { closedEvents: [] } }

/** An item for each panel and each legend of the heat map, with a text that only its legend has. */
const ITEMS = {
  Sleep: /^Avg Sleep Duration/,
  Temperature: /^Avg\. Temperature/,
  'Blood Pressure': /^Avg\. Systolic\(/,
  Water: /^Avg\. Water/,
  Cramps: /^Severe$/,
  Mood: /^Happy$/,
  'Discharge Texture': /^Curd$/,
  Meals: /^Breakfast$/,
  Symptoms: /^Abdomen$/,
  Sports: /^Exercise$/,
  Ovulation: /^Predicted$/,
  Intimacy: /^Unprotected$/,
  'Pain Relief': /^Meds Count$/,
}

test.for(PHONES)('$os, $size: every kind of chart and heat map', async (options) => {
  const phone = await startPhone({ ...options, history })
  await phone.tap('Statistics', 'tab')
  for (const [name, legend] of Object.entries(ITEMS)) {
    // Looks the caption up anew at each call, since the tap between the two calls may redraw it.
    const heightOfCaption = () => phone.all('radio', name)[0]!.children.find(isText)!.frame.height
    const height = heightOfCaption()
    await phone.tap(name, 'radio')
    // A caption that wraps to a second line once it is selected would be taller. The soft
    // expectations let the remaining items run after a failure.
    expect.soft(heightOfCaption(), name).toBe(height)
    expect.soft(phone.texts(), name).toContainEqual(expect.stringMatching(legend))
    await phone.check(`Stats ${name}`)
  }

  await phone.tap('Water', 'radio')
  await phone.tap('Select Month, 2026.03')
  await phone.check('Stats months')
  const wheels = phone.all('adjustable')
  expect(wheels).toHaveLength(2)
  // The second wheel holds the month: one step down takes 2026.03 to 2026.02.
  phone.screen.tree.emit(wheels[1]!, 'topAccessibilityAction', { actionName: 'decrement' })
  await phone.settle()
  await phone.tap('OK')
  expect(phone.texts()).toContain('2026.02')

  await phone.tap('Flow', 'radio')
  await phone.tap('Period', 'tab')
  await phone.check('Stats by cycle')
  await phone.tap(/^Select Year/)
  await phone.check('Stats years')
  await phone.dismiss()
  for (const menu of ['Me', 'Status']) {
    await phone.tap(menu, 'button')
    await phone.check(`Stats menu ${menu}`)
    await phone.dismiss()
  }
})
