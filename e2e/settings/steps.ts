import type { Page } from '@playwright/test'

import { expect } from '../phone'
import { button, tab } from '../phone/controls'
import { turnWheel } from '../phone/wheels'

/** A row's name goes on with its explanation and its value. */
export const row = (page: Page, title: string) => button(page, new RegExp(`^${title}`))
export const dayInMarch = (page: Page, date: number) => button(page, new RegExp(`^${date} March`))

export async function openSettings(page: Page, pageName: 'Logs' | 'Features' | 'Reminders' = 'Logs') {
  await button(page, 'Menu').tap()
  await button(page, 'More Settings').tap()
  await tab(page, pageName).tap()
}

/** Leaves this many screens, and then closes the drawer from which the first was opened. */
export async function goHome(page: Page, screens = 1) {
  for (let left = 0; left < screens; left++) await button(page, 'Back').last().tap()
  await button(page.getByRole('dialog'), 'Close').tap()
}

/** Opens a row's dialog, which is named like its wheel, and confirms an option. */
export async function choose(page: Page, title: string, dialogTitle: string, option: string) {
  await row(page, title).tap()
  const dialog = page.getByRole('dialog', { name: dialogTitle })
  await turnWheel(dialog, dialogTitle, option)
  await button(dialog, 'OK').tap()
  await expect(dialog).toBeHidden()
}
