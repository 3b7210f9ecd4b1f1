import type { Page } from '@playwright/test'

import { expect } from '../phone'
import { button } from '../phone/controls'
import type { Phone } from '../phone/Phone'

export const codeDialog = (page: Page) => page.getByRole('dialog', { name: /^Invite Code of/ })
export const joinDialog = (page: Page) => page.getByRole('dialog', { name: 'Enter Invite Code' })

/** Reads the code off the owner's dialog, and closes that. */
export async function takeCode(page: Page): Promise<string> {
  const code = await codeDialog(page)
    .getByText(/^[A-Z0-9]{8}$/)
    .innerText()
  await button(codeDialog(page), 'Close').tap()
  return code
}

export async function enterCode(page: Page, code: string) {
  await joinDialog(page).getByRole('textbox').fill(code)
  await button(joinDialog(page), 'OK').tap()
}

/** An idle phone asks only now and then; coming back to the application brings its next round forward. */
export async function syncUntil(phones: Phone[], check: () => Promise<boolean>) {
  await expect(async () => {
    for (const { page } of phones) await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
    await expect.poll(check, { timeout: 3000, intervals: [200] }).toBe(true)
  }).toPass({ timeout: 30_000, intervals: [0] })
}

/** Mia's record as the server holds it, in JSON; empty until it has arrived. */
export async function miaOnServer(owner: Phone): Promise<string> {
  const [mia] = await owner.query<{ record_key: string }>("select record_key from members_v2 where name = 'Mia'")
  const recordKey = mia!.record_key
  return JSON.stringify(owner.server.records.find(recordKey, { module: 'app', recordType: 'member', recordKey }) ?? '')
}
