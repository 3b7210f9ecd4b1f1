import type { Page } from '@playwright/test'
import sharp from 'sharp'

import { expect } from '../phone'
import { button } from '../phone/controls'

export const popup = (page: Page) => page.getByRole('dialog', { name: 'Image Scan' })

export const plainPicture = (width = 300, height = 200) =>
  sharp({ create: { width, height, channels: 3, background: 'blue' } }).jpeg()

/** Hands a file to the picker that `open` brings up. */
export async function pick(page: Page, open: () => Promise<void>, content?: Buffer) {
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), open()])
  const buffer = content ?? (await plainPicture().toBuffer())
  await chooser.setFiles({ name: 'calendar.jpg', mimeType: 'image/jpeg', buffer })
  await expect(popup(page)).toBeVisible()
}

export const pickFromPhotos = (page: Page, content?: Buffer) => pick(page, () => button(page, 'Photos').tap(), content)
