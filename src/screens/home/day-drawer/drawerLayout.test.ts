import { expect, test } from 'vitest'

import { CAPTION_LINE } from '@/framework/ui/text/captionFit'

import { CAPTION_GAP, getDrawerLayout } from './drawerLayout'

test('on every phone the tab bar cuts through a row, so that she sees that there is more', () => {
  for (let height = 67; height <= 220; height += 0.5) {
    const { top, rowHeight, iconSize } = getDrawerLayout({ width: 390, height, buttons: 'short' })
    const ofLastRow = (height - top) % rowHeight
    expect(ofLastRow, `${height} high`).toBeGreaterThanOrEqual(14)
    expect(ofLastRow, `${height} high`).toBeLessThan(iconSize + CAPTION_GAP + CAPTION_LINE)
  }
})
