import type { Page } from '@playwright/test'

import { expect } from '../phone'
import { answer, button, dialog, tab } from '../phone/controls'

export async function openAccount(page: Page) {
  await tab(page, 'Me').tap()
  await button(page, /Click to Sign In/).tap()
}

/** On the account screen. Apple opens no other application, so she is not asked. */
export async function signInWith(page: Page, provider: 'WeChat' | 'Google' | 'Apple') {
  await page.getByRole('checkbox').tap()
  await button(page, `Sign in with ${provider}`).tap()
  if (provider !== 'Apple') await answer(page, 'Need to login')
}

export async function deleteAccount(page: Page) {
  const question = dialog(page, 'Delete Account!')
  await button(page, 'Delete Account!').tap()
  await question.getByRole('checkbox').tap()
  await button(question, 'OK').tap()
  await question.getByRole('textbox').fill('Please delete my account and all data')
  await button(question, 'OK').tap()
}

export async function openEmailLogin(page: Page) {
  for (let taps = 0; taps < 6; taps++) await button(page, 'Not logged in').tap()
  await expect(page.getByRole('heading', { name: 'Email Sign In' })).toBeVisible()
}

export async function expectSignedIn(page: Page) {
  await expect(button(page, 'Logged In')).toBeVisible()
  await expect(page.getByRole('progressbar')).toHaveCount(0)
}

export async function signOut(page: Page) {
  await button(page, 'Logout').tap()
  await answer(page, 'Logout Confirm')
  await expect(button(page, 'Not logged in')).toBeVisible()
}

/**
 * A first sync that has found nothing says so, at a moment that a journey cannot foresee. She answers when it is the
 * topmost dialog. What she draws does not wait for that.
 */
export async function expectNoHistory(page: Page) {
  const news = dialog(page, 'No cloud history found').and(page.locator(':not([inert], [inert] *)'))
  await page.addLocatorHandler(news, () => button(news, 'OK').tap())
}
