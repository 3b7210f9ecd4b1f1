import { expect, test } from 'vitest'

import { breakCaption, CAPTION_GAP, CAPTION_LINE, getDrawerLayout } from './drawerLayout'

test('on every phone the tab bar cuts through a row, so that she sees that there is more', () => {
  for (let height = 67; height <= 220; height += 0.5) {
    const { top, rowHeight, iconSize } = getDrawerLayout({ width: 390, height, buttons: 'short' })
    const ofLastRow = (height - top) % rowHeight
    expect(ofLastRow, `${height} high`).toBeGreaterThanOrEqual(14)
    expect(ofLastRow, `${height} high`).toBeLessThan(iconSize + CAPTION_GAP + CAPTION_LINE)
  }
})

test.each([
  ['布洛芬', '布洛芬'],
  ['对乙酰氨基酚', '对乙酰氨\n基酚'],
  ['左炔诺孕酮炔雌醇', '左炔诺孕酮炔雌醇'],
  ['Aspirin', 'Aspirin'],
])('in a column of 58 no character of "%s" stands alone', (text, broken) => {
  expect(breakCaption(text, 58)).toBe(broken)
})
