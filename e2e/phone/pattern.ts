import type { Phone } from './Phone'

/** The lock screen's dots come after those of a screen below it. */
export const dot = (phone: Phone, name: string) => phone.page.getByRole('img', { name, exact: true }).last()

/** Draws from dot to dot, with a single touch event for each: "19" is a flick that also passes 5. */
export async function traceDots(phone: Phone, [first = '', ...rest]: string): Promise<void> {
  await phone.finger.down(dot(phone, first))
  for (const name of rest) await phone.finger.jumpTo(dot(phone, name))
}

export async function drawPattern(phone: Phone, dots: string): Promise<void> {
  await traceDots(phone, dots)
  await phone.finger.up()
}
