import { expect, test } from 'vitest'

import { getDefaultTheme } from '@/domain/theme/ThemeConfig'
import type { RouteName } from '@/framework/catalogue'
import { tenYears } from '@/shell/testing/tenYears'

import { type NativePhone, type PhoneOptions, SIZES, startPhone } from './NativePhone'
import { flatten, isControl, isInReach, isText, roleOf, textOf, type View } from './screen/View'

/** The same phone, folded and unfolded, in another language and with larger letters. */
const FOLDED = { size: 'large', locale: 'en-US', fontScale: 1 } as const
const UNFOLDED = { size: 'unfolded', locale: 'zh-TW', fontScale: 1.3 } as const
type State = Pick<Required<PhoneOptions>, 'size' | 'locale' | 'fontScale'>
type Looks = Record<string, string[]>

// Otherwise each new phone has a picture of its own.
const history = { ...tenYears(), account: {}, settings: { theme: getDefaultTheme() } }

const isSeen = (view: View) =>
  isText(view) || isControl(view) || roleOf(view) === 'dialog' || view.type.includes('Image')

/** A clock runs on, and its units move with its digits. Their places decide how their widths are rounded. */
const isMoving = (line: string) => /"[分秒]"/.test(line)

/** The texts, pictures and controls that she can see, with their sizes. How far a list is scrolled does not count. */
function look(phone: NativePhone): string[] {
  const seen = flatten(phone.screen.root, isInReach).filter(isSeen)
  const lines = seen.map((view) => {
    const name = isText(view) ? textOf(view) : (view.props.accessibilityLabel ?? '')
    const { width, height } = view.box
    return `${roleOf(view) ?? view.type} "${name.replaceAll(/\d/g, '0')}" ${Math.round(width)} × ${Math.round(height)}`
  })
  return [...new Set(lines)].filter((line) => !line.includes('user-android') && !isMoving(line)).sort()
}

/**
 * Notes how the open screen looks in the phone's present state, and again after the change to the other state. The
 * phone stays in that one.
 */
async function compare(phone: NativePhone, title: string, states: State[], looks: Looks) {
  looks[`${title}, ${states[0]!.size}`] = look(phone)
  const { size, ...settings } = states.reverse()[0]!
  await phone.change({ ...SIZES[size], ...settings })
  looks[`${title}, ${size}`] = look(phone)
}

async function expectAlike(a: State, b: State, visit: (states: State[]) => Promise<Looks>) {
  const [folded, unfolded] = [await visit([a, b]), await visit([b, a])]
  expect(Object.keys(folded).sort()).toEqual(Object.keys(unfolded).sort())
  for (const title in folded) expect.soft(folded[title], title).toEqual(unfolded[title])
}

test(
  'a screen that is open while she folds her phone, or changes its language or letters, looks as after a new start',
  { timeout: 600_000 },
  () =>
    expectAlike(FOLDED, UNFOLDED, async (states) => {
      const phone = await startPhone({ ...states[0], history })
      const looks: Looks = {}
      const params = phone.inside.samples().getSampleParams(phone.services)
      for (const route of phone.routes) {
        await phone.open(route, params[route])
        await compare(phone, route, states, looks)
        // The header of Home holds more of its tabs in a wide window.
        const tabs = route === 'Index' ? [0, 1, 2, -3, -2, -1] : phone.all('tab').keys()
        for (const place of tabs) {
          await phone.tap(phone.all('tab').at(place)!)
          if (phone.all('dialog').length > 0) await phone.dismiss()
          await compare(phone, `${route} ${place}`, states, looks)
        }
      }
      return looks
    }),
)

/** Where each of these is opened, and by which controls. */
const OVERLAYS: [RouteName, ...(string | RegExp)[]][] = [
  ['Index', 'Menu'],
  ['Index', /^2026-03/],
  ['Index', /^Mode Selection/],
  ['Index', /^Switch member/],
  ['Index', 'Details'],
  ['Index', 'Me', 'Share App'],
  ['Index', 'Statistics', 'Mood', /^February: /],
  ['VeltoAppInfo', 'Screenshot 2'],
  ['MemberSetting', /^Display Beside Date/],
]

test('a drawer, menu or dialog that is open while she folds her phone looks as if opened then', () =>
  expectAlike(FOLDED, { ...FOLDED, size: 'unfolded' }, async (states) => {
    const phone = await startPhone({ ...states[0], history })
    const looks: Looks = {}
    for (const [route, ...controls] of OVERLAYS) {
      await phone.open(route)
      for (const control of controls) await phone.tap(control)
      expect(phone.all('dialog'), String(controls)).toHaveLength(1)
      await compare(phone, String(controls), states, looks)
      await phone.dismiss()
    }
    return looks
  }))
