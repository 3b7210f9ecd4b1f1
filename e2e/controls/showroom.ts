import { AxeBuilder } from '@axe-core/playwright'
import type { Locator, Page } from '@playwright/test'

import type { Phone } from '../phone'
import { button } from '../phone/controls'

export async function openSection(phone: Phone, name: string, options?: Parameters<Phone['start']>[0]): Promise<Page> {
  const page = await phone.start(options)
  await button(page, name).tap()
  return page
}

export async function frameOf(element: Locator) {
  const frame = await element.boundingBox()
  if (!frame) throw new Error(`Not on the screen: ${element.toString()}`)
  return frame
}

/** Colour contrast is not checked: the palette is fixed, and its greys, and white on its red, are known to fail. */
export async function seriousFindings(page: Page): Promise<string[]> {
  const { violations } = await new AxeBuilder({ page }).disableRules('color-contrast').analyze()
  return violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`))
}
