/*
 * Starts an iOS phone with two periods in its history and checks what its views tell a screen
 * reader, first on the End button, then on the list items of FertilityInfo.
 */
import { expect, test } from 'vitest'

import { startPhone } from './NativePhone'
import { nameOf } from './screen/View'

test('VoiceOver says that the end of a period is off, and the date of each chance of conception', async () => {
  const phone = await startPhone({ os: 'ios', history: { periods: [-68, -40] } })
  const [end] = phone.all('button', 'End')
  expect(end?.props.accessibilityState).toMatchObject({ disabled: true })

  await phone.open('FertilityInfo')
  const days = phone.all('listitem')
  // An empty list would pass the loop below unnoticed.
  expect(days.length).toBeGreaterThan(20)
  for (const day of days) {
    expect(day.props.accessible).toBe(true)
    expect(nameOf(day)).toMatch(/^\d\d\.\d\d .*%/)
  }
})
