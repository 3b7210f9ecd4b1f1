import { expect, test } from 'vitest'

import { getDrawerLayout } from './drawerLayout'

test('on no phone does a sliver of the next row show above the tab bar', () => {
  for (let height = 67; height <= 220; height += 0.5) {
    const { top, rowHeight } = getDrawerLayout({ width: 390, height, buttons: 'short' })
    const ofLastRow = (height - top) % rowHeight || rowHeight
    expect(ofLastRow, `${height} high`).toBeGreaterThanOrEqual(20)
  }
})
