/*
 * Checks that a new profile takes its name from the current language and its avatar from the
 * built-in pictures.
 */
import { expect, test } from 'vitest'

import { i18n } from '@/framework/i18n/I18nCore'
import { getFixedT } from '@/texts/AppI18n'

import { getDefaultUserInfo, getSystemAvatarByKey } from './profile'

test.each(['zh', 'en'] as const)('a new profile is named in the language of the moment: %s', async (language) => {
  // Must finish before the profile is built, because the name is translated during that call.
  await i18n.changeLanguage(language)
  expect(getDefaultUserInfo().name).toBe(getFixedT(language)('types.default_user_name'))
})

test('a new profile has the built-in avatar; another key has none', () => {
  expect(getSystemAvatarByKey(getDefaultUserInfo().avatarKey)).toContain('logo')
  expect(getSystemAvatarByKey('cat')).toBeNull()
})
