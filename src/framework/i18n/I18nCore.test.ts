/*
 * Exercises the language switch and the lookups of a small namespace, then the mapping of phone
 * locales. The language in use is state of the module, shared by the tests, so it is put back to
 * Chinese after each one.
 */
import { afterEach, expect, test, vi } from 'vitest'

import { createContext, i18n, transLocale2Lang } from './I18nCore'

const { t, getFixedT, isTextKey } = createContext({
  sample: {
    save: { zh: '保存', zh_TW: '儲存', en: 'Save' },
    unworded: { zh: '默认', zh_TW: '', en: 'Default' },
    greeting: { zh: '{{name}}，{{name}}！', zh_TW: '{{name}}，{{name}}！', en: '{{name}}, {{name}}!' },
    every: { zh: '定期', zh_TW: '定期', en: 'Regularly' },
    every_one: { zh: '每天', zh_TW: '每天', en: 'Every day' },
    every_other: { zh: '每{{count}}天', zh_TW: '每{{count}}天', en: 'Every {{count}} days' },
    nth: { zh: '第{{count}}天', zh_TW: '第{{count}}天', en: 'Day {{count}}' },
  },
})

afterEach(async () => {
  await i18n.changeLanguage('zh')
  vi.unstubAllEnvs()
})

// The first switch names the language already in use and so notifies nobody. The listener reads
// its text while it is being called, which shows that the new language is in force by then. The
// English `t` is bound to its language and ignores the switch.
test('texts follow a switch of language, and listeners hear of real switches only', async () => {
  const heard: string[] = []
  const unsubscribe = i18n.subscribe(() => heard.push(t('sample.save')))
  const english = getFixedT('en')

  await i18n.changeLanguage('zh')
  await i18n.changeLanguage('zh-TW')
  expect([i18n.language, english('sample.save')]).toEqual(['zh-TW', 'Save'])

  unsubscribe()
  await i18n.changeLanguage('en')
  expect(heard).toEqual(['儲存'])
})

test('an entry without a wording takes that of the fallback language', () => {
  expect(getFixedT('zh-TW')('sample.unworded')).toBe('默认')
})

// `constructor` is a name that plain objects inherit, so it must not pass for an entry of the
// group.
test.each(['lang', 'other.save', 'sample.missing', 'sample.constructor'])('the unknown key %s shows itself', (key) => {
  expect(isTextKey(key)).toBe(false)
  // @ts-expect-error: only known keys compile
  expect(t(key)).toBe(key)
})

// A count of exactly 1 picks the `_one` entry and other given counts, even a text, pick `_other`.
// Without a count, or without such variants as for `nth`, the plain entry serves.
test.each([
  { key: 'sample.every', count: 1, zh: '每天', en: 'Every day' },
  { key: 'sample.every', count: 0, zh: '每0天', en: 'Every 0 days' },
  { key: 'sample.every', count: 1.5, zh: '每1.5天', en: 'Every 1.5 days' },
  { key: 'sample.every', count: '?', zh: '每?天', en: 'Every ? days' },
  { key: 'sample.every', count: undefined, zh: '定期', en: 'Regularly' },
  { key: 'sample.nth', count: 1, zh: '第1天', en: 'Day 1' },
] as const)('$key with the count $count reads $en', ({ key, count, zh, en }) => {
  expect(isTextKey(key)).toBe(true)
  expect([getFixedT('zh')(key, { count }), getFixedT('en')(key, { count })]).toEqual([zh, en])
})

// `$&` has a special meaning in a replacement text, and a value that looks like a placeholder must
// not be filled again.
test.each(['<Ann> & "Bo"/', '$&', '{{name}}', ''])('the value "%s" is inserted as it is', (name) => {
  expect(getFixedT('en')('sample.greeting', { name })).toBe(`${name}, ${name}!`)
})

// Only the part after the language decides between the Chinese scripts, be it a region or a
// script: `zh-Hans_CN` is judged by `Hans`.
test.each([
  ['zh', 'zh'],
  ['zh_CN_#Hans', 'zh'],
  ['zh-Hans_CN', 'zh'],
  ['zh_TW', 'zh-TW'],
  ['zh_HK_#Hant', 'zh-TW'],
  ['zh_MO@calendar=chinese', 'zh-TW'],
  ['zh-Hant_TW', 'zh-TW'],
  ['en_US', 'en'],
  ['fr_FR', 'en'],
])('the locale %s gives %s', (locale, language) => {
  expect(transLocale2Lang(locale)).toBe(language)
})

test.each([
  ['general', 'zh'],
  ['google', 'en'],
])('the %s channel starts in %s, and falls back to it without a locale', async (channel, language) => {
  vi.stubEnv('EXPO_PUBLIC_DIST_CHANNEL', channel)
  // The fallback language is fixed when the module loads, so the channel must be stubbed first and
  // a new copy imported.
  vi.resetModules()
  const core = await import('./I18nCore')
  expect([core.getLanguage(), core.transLocale2Lang('')]).toEqual([language, language])
})
