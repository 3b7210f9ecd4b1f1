// Controls are found as a screen reader finds them: by their role and their whole name.
import { expect, type Locator, type Page } from '@playwright/test'

type Scope = Page | Locator

const byRole = (role: Parameters<Page['getByRole']>[0]) => (scope: Scope, name: string | RegExp) =>
  scope.getByRole(role, { name, exact: true })

export const button = byRole('button')
export const dialog = byRole('dialog')
export const heading = byRole('heading')
export const radio = byRole('radio')
export const tab = byRole('tab')
export const toggle = byRole('switch')

/** Taps buttons, one after the other. */
export async function tap(scope: Scope, ...names: string[]): Promise<void> {
  for (const name of names) await button(scope, name).tap()
}

/** Answers the dialog that shows `question`, and waits until it has gone. */
export async function answer(page: Page, question: string, choice = 'OK'): Promise<void> {
  const asking = page.getByRole('dialog').filter({ hasText: question })
  await button(asking, choice).tap()
  await expect(asking).toHaveCount(0)
}
