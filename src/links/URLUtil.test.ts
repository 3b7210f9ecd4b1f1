/*
 * Drives `OutboundLinks` on a simulated phone and compares what she would notice, in order, with
 * the expected list. `setUp` describes the phone, puts recording dialogs in place of the real ones
 * and collects copies, alerts and questions in `heard`. A test calls one way out, then `reply`
 * presses a button of the last dialog and adds the links that were opened. Cases that ask nothing
 * read `opened` directly.
 */
import { describe, expect, test, vi } from 'vitest'

import { i18n } from '@/framework/i18n/I18nCore'
import { createMemoryStore } from '@/platform/key-value/memoryStore'
import { createLinksStandIn, linksStandInContent, type LinksStandInContent } from '@/platform/links/standIn'

import type { ExitFacilities } from './Exit'
import type { StoreLinkInfo } from './StoreExit'
import { OutboundLinks } from './URLUtil'

// Imports are evaluated before the statements of a module. Hoisting sets these variables ahead of
// them, in time for settings that are read on loading; the 8 reappears in the microblog links
// below.
vi.hoisted(() => {
  vi.stubEnv('EXPO_PUBLIC_APP_ID', '7')
  vi.stubEnv('EXPO_PUBLIC_WEIBO_USER_ID', '8')
})
// The expected alerts quote English texts, such as "Please follow Weibo".
void i18n.changeLanguage('en')

const HUAWEI = 'com.huawei.appmarket'
const XIAOMI = 'com.xiaomi.market'
const TENCENT = 'com.tencent.android.qqdownloader'
const PLAY = 'com.android.vending'
const APP = { appName: 'Next', packageName: 'com.harrowdel.next', appId: 41 }
const MARKET_LINK = 'market://details?id=com.harrowdel.next'
const APP_STORE_LINK = 'itms-apps://itunes.apple.com/WebObjects/MZStore.woa/wa/viewSoftware?id=41'

type Setup = Partial<ExitFacilities['device'] & LinksStandInContent> & { answer?: StoreLinkInfo }

/** `heard` is all that she would notice, in order. `reply` answers the last dialog. */
function setUp({ os = 'android', systemVersion = '16', distChannel, answer, ...installed }: Setup = {}) {
  const store = createMemoryStore()
  const content = linksStandInContent(store)
  content.write(installed)
  const heard: string[] = []
  // Stays empty until a dialog is shown, so a reply without a dialog presses nothing.
  let buttons: Partial<Record<'ok' | 'cancel', () => void>> = {}
  const urls = new OutboundLinks({
    device: { os, systemVersion, distChannel },
    links: createLinksStandIn(store),
    clipboard: { copy: async (text) => void heard.push(`copied ${text}`) },
    systemAlert: { show: (title, message) => heard.push(`alert ${`${title}${message}`.replace(/\n+/g, ' ')}`) },
  })
  // A later dialog replaces the buttons of an earlier one, so `reply` answers the one shown last.
  const show = (what: string, ok?: () => void, cancel?: () => void) => {
    heard.push(what)
    buttons = { ok, cancel }
  }
  urls.confirmDlg = { show: (_title, _text, ok, cancel) => show('asked', ok, cancel) }
  urls.storeDlg = { show: (name, ok, cancel) => show(`search for ${name}`, ok, cancel) }
  urls.infoDlg = { show: (_title, _text, ok) => show('told', ok) }
  // Both lookups are fields of the instance, so one assignment replaces them for this object
  // alone, whichever platform the case uses.
  if (answer) urls.getAppStoreDeeplink = urls.getMiStoreDeeplink = async () => answer

  async function reply(button: 'ok' | 'cancel') {
    // Holds for every case that replies: nothing may open before she has answered.
    expect(content.read().opened).toEqual([])
    buttons[button]?.()
    // The buttons return no promise to wait for. A turn of the event loop lets the pending promise
    // steps finish before the result is read.
    await new Promise(setImmediate)
    // Opened links are put last whatever their true moment, so the list does not prove their order
    // against an alert.
    return [...heard, ...opened()]
  }
  const opened = () =>
    content.read().opened.map(({ packageName = 'system', url = 'itself' }) => `${packageName} ${url}`)
  return { urls, heard, reply, opened }
}

const answer = (linkType: string, link: string, appName?: string) => ({ linkType, link, appName })

// Tencent is given first and Huawei wins, because the declared order counts and not the order of
// installation. The Play Store is passed over unless the channel is Google, so a phone with
// nothing else has no market.
test.each<[string, Setup, string[]]>([
  ['the first market of the list', { packages: [TENCENT, HUAWEI, PLAY] }, ['asked', `${HUAWEI} ${MARKET_LINK}`]],
  ['the Google channel', { packages: [HUAWEI, PLAY], distChannel: 'google' }, ['asked', `${PLAY} ${MARKET_LINK}`]],
  ['no market', { packages: [PLAY] }, ['alert not found']],
  ['a market that fails', { packages: [HUAWEI], failing: [HUAWEI] }, ['asked', 'alert not found']],
  ['Xiaomi without a link or a name', { packages: [XIAOMI] }, ['copied Next', 'search for Next', `${XIAOMI} itself`]],
  [
    "Xiaomi's front page",
    { packages: [XIAOMI], answer: answer('StoreHome', 'mimarket://home', 'Listed') },
    ['copied Listed', 'search for Listed', `${XIAOMI} mimarket://home`],
  ],
  [
    'Xiaomi with a link',
    { packages: [XIAOMI], answer: answer('StoreSearch', 'mimarket://search') },
    ['asked', `${XIAOMI} mimarket://search`],
  ],
  [
    'Xiaomi with a hostile link',
    { packages: [XIAOMI], answer: answer('AppDetail', 'content://contacts') },
    ['asked', 'alert not found'],
  ],
  ['iOS', { os: 'ios', answer: answer('StoreHome', '') }, ['asked', `system ${APP_STORE_LINK}`]],
  [
    'a search on iOS',
    { os: 'ios', answer: answer('StoreSearch', 'itms-apps://search') },
    ['copied Next', 'search for Next', 'system itms-apps://search'],
  ],
  ['iOS without the store', { os: 'ios', schemes: [] }, ['asked', expect.stringMatching(/^alert .+ not found$/)]],
])('a store page: %s', async (_name, setup, expected) => {
  const { urls, reply } = setUp(setup)
  await urls.goAppStorePage(APP, 'not found', 'the store', 'look')
  expect(await reply('ok')).toEqual(expected)
})

// Without a market no dialog appears: `onCancel` runs at once, and pressing "ok" afterwards adds
// nothing.
test.each<[string, Setup, 'ok' | 'cancel', string]>([
  ['agreed', { packages: [HUAWEI] }, 'ok', 'rated'],
  ['agreed, though the market fails', { packages: [HUAWEI], failing: [HUAWEI] }, 'ok', 'rated'],
  ['declined', { packages: [HUAWEI] }, 'cancel', 'declined'],
  ['agreed in the store dialog', { packages: [XIAOMI] }, 'ok', 'rated'],
  ['declined in the store dialog', { packages: [XIAOMI] }, 'cancel', 'declined'],
  ['without a market', {}, 'ok', 'declined'],
  ['agreed on iOS', { os: 'ios' }, 'ok', 'rated'],
  ['declined on iOS', { os: 'ios' }, 'cancel', 'declined'],
])('rating: %s', async (_name, setup, button, expected) => {
  const { urls, reply } = setUp(setup)
  const outcomes: string[] = []
  await urls.goAppPraise(
    () => outcomes.push('rated'),
    () => outcomes.push('declined'),
  )
  await reply(button)
  // The root reports the closing of the dialog after an answer too; that must not add a second
  // outcome.
  urls.onConfirmHidden()
  expect(outcomes).toEqual([expected])
})

describe("an update's store", () => {
  test('is the first of the named ones that opens, and else the choice of the system', async () => {
    const { urls, opened } = setUp({ packages: ['a', 'b'], failing: ['a'] })
    // `absent` is not installed, `a` is installed but fails, and the empty name is dropped, so `b`
    // gets the link.
    await urls.openAppStore(['absent', 'a', '', 'b'], MARKET_LINK)
    await urls.openAppStore(['a'], MARKET_LINK)
    expect(opened()).toEqual([`b ${MARKET_LINK}`, `system ${MARKET_LINK}`])
  })

  test.each([
    '',
    'example.com',
    'JavaScript:go()',
    ' javascript:go()',
    'java\nscript:go()',
    'data:,a',
    'blob:a',
    'file:///a',
    'content://a',
    'intent://a',
  ])('is not opened with %j, even on a phone that could', async (url) => {
    // The phone is given the very scheme of the link, in lower case, so that the refusal does not
    // hang on missing support.
    const { urls, opened } = setUp({ packages: ['a'], schemes: [url.split(':')[0]!.toLowerCase()] })
    // The refusal inside the loop is only logged. The last attempt, through the system, refuses
    // again, and that error reaches the caller.
    await expect(urls.openAppStore(['a'], url)).rejects.toThrow()
    expect(opened()).toEqual([])
  })
})

// The first link wins when both schemes are there, the second serves as the fallback, and with
// neither the alert names the account.
test.each<[string[], string]>([
  [['sinaweibo', 'weibointernational'], 'system sinaweibo://userinfo?uid=8'],
  [['weibointernational'], 'system weibointernational://userinfo?uid=8'],
  [[], expect.stringMatching(/^alert .+ Please follow Weibo: Tessamoor$/)],
])('the microblog on a phone with %j', async (schemes, expected) => {
  const { urls, reply } = setUp({ schemes })
  urls.goWeibo()
  expect(await reply('ok')).toEqual(['asked', expected])
})

test('a link whose setting is missing gets its alert', async () => {
  const { urls, reply } = setUp({ schemes: ['', 'xhsdiscover'] })
  urls.goXHS()
  // The question comes before the link is tried, so she is asked even when only an alert can
  // follow.
  expect(await reply('ok')).toEqual(['asked', expect.stringContaining('Please follow Xiaohongshu: Tessamoor')])
})

test('a letter opens in the composer; without one the address is copied', async () => {
  const onBack = vi.fn()
  const composer = setUp()
  await composer.urls.goEmail('us@example.com', 'A & B', '?', onBack)
  // Encoding keeps the `&` of the subject from starting another field of the letter: it becomes
  // `%26`.
  expect(composer.opened()).toEqual(['system mailto:us@example.com?subject=A%20%26%20B&body=%3F'])

  // An empty list means that no scheme opens; leaving `schemes` out, as above, lets the letter
  // open.
  const none = setUp({ schemes: [] })
  await none.urls.goEmail('us@example.com', '', '', onBack)
  // This one call stems from the first letter. The second adds its own only when she closes the
  // notice.
  expect(onBack).toHaveBeenCalledTimes(1)
  expect(await none.reply('ok')).toEqual(['copied us@example.com', 'told'])
  expect(onBack).toHaveBeenCalledTimes(2)
})
