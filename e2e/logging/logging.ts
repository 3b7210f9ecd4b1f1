/*
 * Shared steps and lookups for the logging tests: locators find items and their values by
 * accessible name, openLog and expectHome mark the way in and out, and the stored functions read
 * the database behind the screen. The dates assume a phone whose today is 2026-03-15.
 */
import type { Locator, Page } from '@playwright/test'

import type { EventType } from '@/domain/events/EventType'
import type { EventValue } from '@/domain/records'

import { expect, type Phone } from '../phone'
import { button, heading } from '../phone/controls'

export const item = (page: Page, name: string): Locator => page.getByRole('group', { name, exact: true })
/**
 * Looked up within its item, because another item may offer a value of the same name.
 */
export const cell = (page: Page, itemName: string, name: string): Locator =>
  item(page, itemName).getByRole('checkbox', { name, exact: true })
export const noteField = (page: Page): Locator => page.getByRole('textbox', { name: 'My Notes' })

/** From Home, by the day drawer. */
export async function openLog(page: Page, tab?: string): Promise<void> {
  await button(page, 'Status').tap()
  await expect(heading(page, 'Log Status')).toBeVisible()
  if (tab) await openTab(page, tab)
}

export async function openTab(page: Page, name: string): Promise<void> {
  await page.getByRole('tab', { name, exact: true }).tap()
}

export async function expectHome(page: Page): Promise<void> {
  // Counts hidden elements too, so the log page must be gone and not just covered by Home.
  await expect(page.getByText('Log Status')).toHaveCount(0)
  await expect(button(page, 'Status')).toBeVisible()
}

/** The stored values of a type, by date; a day whose values were all removed is left out. */
export async function stored(phone: Phone, type: EventType): Promise<Record<string, EventValue[]>> {
  const rows = await phone.query<{ event_date: string; detail: string }>(
    `select event_date, detail from events_v2 where event_type = ${type}`,
  )
  const days = rows.map((row): [string, EventValue[]] => [row.event_date, JSON.parse(row.detail).values])
  return Object.fromEntries(days.filter(([, values]) => values.length > 0))
}

export async function storedToday(phone: Phone, type: EventType): Promise<EventValue['value'][]> {
  // A day without values is missing from stored, which gives an empty list here.
  return ((await stored(phone, type))['2026-03-15'] ?? []).map(({ value }) => value)
}

/** A time in March 2026 on the phone's clock: "14T22:00". */
export const inMarch = (dayAndTime: string): number => Date.parse(`2026-03-${dayAndTime}+08:00`)
