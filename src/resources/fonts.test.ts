import { afterEach, expect, test, vi } from 'vitest'

afterEach(() => {
  vi.doUnmock('@/platform/fonts/systemFont')
})

test('with the system font a style has a weight and no family', async () => {
  vi.resetModules()
  vi.doMock('@/platform/fonts/systemFont', () => ({ getUseSystemFont: () => true }))
  const style = (await import('./fonts')).getFont('Font-14B-Black20')
  expect([style.fontWeight, style.fontFamily]).toEqual(['700', undefined])
})
