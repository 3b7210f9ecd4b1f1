import { afterEach, expect, test, vi } from 'vitest'

import { getBaseFont, getFont, type FontName } from './fonts'

const REGULAR = 'AlibabaPuHuiTi-Regular'
const MEDIUM = 'AlibabaPuHuiTi-Medium'

afterEach(() => {
  vi.doUnmock('@/platform/fonts/systemFont')
})

test.each<[FontName | undefined, number, number, string, string]>([
  [undefined, 12, 17, MEDIUM, '#1F3048'],
  ['Font-38B-Black20', 38, 52, MEDIUM, '#3C485B'],
  ['Font-12N-Gray50', 12, 17, REGULAR, '#8293AE'],
  ['Font-14B-White-0.5Alpha', 14, 20, MEDIUM, 'rgba(255,255,255,0.5)'],
  ['Font-11B-Gray50', 11, 15, MEDIUM, '#8293AE'],
  ['Font-36B-Pink50', 36, 48, MEDIUM, '#FF4281'],
  ['Font-12SB-Black20', 12, 16, MEDIUM, '#3C485B'],
  ['Font-0N-White', 12, 16, REGULAR, '#fff'],
])('%s is the same in both layers, and built once', (name, fontSize, lineHeight, fontFamily, color) => {
  expect(getBaseFont(name)).toMatchObject({ fontSize, lineHeight, fontFamily, color, textAlign: 'center' })
  expect(getFont(name)).toBe(getBaseFont(name))
})

test.each<[FontName, object, object]>([
  ['Font-14N-Gray50', { color: '#9AA6B7' }, { color: '#8293AE' }],
  ['Font-14N-Gray40', { color: '#9AA6B7' }, { color: '#AAB6C9' }],
  ['Font-42B-Black40', { lineHeight: 58 }, { lineHeight: 58 }],
  ['Font-38B-Black40', { lineHeight: 52 }, { lineHeight: 51 }],
])('%s on a screen and in a shared control', (name, onScreen, inControl) => {
  expect(getFont(name)).toMatchObject(onScreen)
  expect(getBaseFont(name)).toMatchObject(inControl)
})

test('with the system font a style has a weight and no family', async () => {
  vi.resetModules()
  vi.doMock('@/platform/fonts/systemFont', () => ({ getUseSystemFont: () => true }))
  const style = (await import('./fonts')).getFont('Font-14B-Black20')
  expect([style.fontWeight, style.fontFamily]).toEqual(['700', undefined])
})
