import { expect, onTestFinished, test, vi } from 'vitest'

import { AppConfig } from '@/framework/config'
import { i18n } from '@/framework/i18n/I18nCore'
import type { OperatingSystem } from '@/platform/device/types'
import { signInStandInContent, type SignInStandInContent } from '@/platform/sign-in/standIn'
import { TestPhone } from '@/shell/testing/TestPhone'

import { createProviders } from '.'

async function setUp(os: OperatingSystem, distChannel?: string, outcome: SignInStandInContent['outcome'] = 'succeed') {
  const phone = new TestPhone({ os })
  const { signInKits: kits, device, keyValueStore, appEvents } = phone
  signInStandInContent(keyValueStore).write({ outcome })
  const providers = createProviders(kits, { ...device, distChannel }, appEvents)
  await providers.wechat.init(new AppConfig())
  return { providers, kits, phone }
}

test.each([
  { os: 'android', channel: 'general', outcome: 'absent', offered: ['wechat'] },
  { os: 'android', channel: 'google', outcome: 'absent', offered: ['google'] },
  { os: 'android', channel: 'google', outcome: 'succeed', offered: ['wechat', 'google'] },
  { os: 'ios', channel: 'general', outcome: 'succeed', offered: ['apple', 'wechat'] },
  { os: 'ios', channel: 'general', outcome: 'absent', offered: [] },
] as const)('$os, $channel, kits $outcome: $offered', async ({ os, channel, outcome, offered }) => {
  const { providers } = await setUp(os, channel, outcome)
  expect(Object.entries(providers).flatMap(([type, each]) => (each.checkSupport() ? [type] : []))).toEqual(offered)
})

test.each([
  { type: 'apple', outcome: 'absent', text: 'ios version not support' },
  { type: 'apple', outcome: 'cancel', text: 'sign-in cancelled' },
  { type: 'wechat', outcome: 'absent', text: 'WeChat not installed' },
  { type: 'wechat', outcome: 'cancel', text: 'sign-in cancelled' },
  { type: 'google', outcome: 'absent', text: 'GoogleSignIn not available' },
  { type: 'email', outcome: 'succeed', text: 'Use loginWithCredentials instead' },
  { type: 'qq', outcome: 'succeed', text: 'not support' },
] as const)('$type fails with "$text"', async ({ type, outcome, text }) => {
  await i18n.changeLanguage('en')
  const { providers } = await setUp('ios', 'google', outcome)
  await expect(providers[type].login({})).rejects.toThrow(text)
})

test('a code of WeChat counts once', async () => {
  const { providers, kits } = await setUp('android')
  vi.spyOn(kits.wechat, 'sendAuthRequest').mockResolvedValue({ errCode: 0, code: 'same', openId: 'ada' })
  expect(await providers.wechat.login()).toEqual({ userInfo: { openId: 'ada' }, authInfo: { code: 'same' } })
  await expect(providers.wechat.login()).rejects.toThrow('duplicated code')
})

test.each([-2, -4])(
  'WeChat answers her refusal with the code %i, and with no text that could be shown',
  async (errCode) => {
    const { providers, kits } = await setUp('android')
    vi.spyOn(kits.wechat, 'sendAuthRequest').mockResolvedValue({ errCode })
    await expect(providers.wechat.login()).rejects.toThrow('sign-in cancelled')
  },
)

test('WeChat has all the time while she is there, and a few seconds once she is back', async () => {
  const { providers, kits, phone } = await setUp('ios')
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  vi.spyOn(kits.wechat, 'sendAuthRequest').mockReturnValue(new Promise(() => {}))
  const onFailure = vi.fn()
  providers.wechat.login().catch(onFailure)
  await vi.advanceTimersByTimeAsync(0)

  phone.comeToForeground()
  phone.goToBackground()
  await vi.advanceTimersByTimeAsync(60_000)
  phone.comeToForeground()
  await vi.advanceTimersByTimeAsync(1000)
  expect(onFailure).not.toHaveBeenCalled()

  await vi.advanceTimersByTimeAsync(2000)
  expect(onFailure).toHaveBeenCalledWith(new Error('sign-in cancelled'))
})

test("Google's token is a credential, and no part of her profile", async () => {
  const { providers } = await setUp('android', 'google')
  expect(await providers.google.login()).toEqual({
    userInfo: { id: 'ada', displayName: 'ada' },
    authInfo: { idToken: expect.any(String) },
  })
})

test("Apple's silence keeps her name and e-mail; another Apple user gets nothing of them", async () => {
  const { apple } = (await setUp('ios')).providers
  const stored = { user: 'ada', email: 'ada@example.com', fullName: { givenName: 'Ada' } }
  const silent = { email: null, fullName: { givenName: null } }
  expect(apple.mergeUserInfo(stored, { user: 'ada', ...silent })).toEqual(stored)
  expect(apple.mergeUserInfo(stored, { user: 'mia', ...silent })).toEqual({ user: 'mia', ...silent })
})
