import { expect, type Locator, type Page } from '@playwright/test'

export const wheel = (scope: Page | Locator, name: string): Locator =>
  scope.getByRole('spinbutton', { name, exact: true })

export const expectWheel = (scope: Page | Locator, name: string, row: string): Promise<void> =>
  expect(wheel(scope, name)).toHaveAttribute('aria-valuetext', row)

/** Turns a wheel to the row with that text, one row at a time; the rows on the way are chosen too, as by her. */
export async function turnWheel(scope: Page | Locator, name: string, row: string): Promise<void> {
  const target = wheel(scope, name)
  const read = (attribute: string) => target.getAttribute(`aria-value${attribute}`)
  const first = (await read('text')) ?? ''
  const keys = ['ArrowUp', 'ArrowDown']
  if (row.localeCompare(first, 'en', { numeric: true }) < 0) keys.reverse()

  for (const key of keys) {
    const end = await read(key === 'ArrowUp' ? 'max' : 'min')
    while ((await read('text')) !== row) {
      const now = (await read('now')) ?? ''
      if (now === end) break
      await target.press(key)
      await expect(target).not.toHaveAttribute('aria-valuenow', now)
    }
  }
  await expectWheel(scope, name, row)
}
