import { afterEach, expect, test } from 'vitest'

import { KnownLang } from '../constants'
import { describeFailure } from './describeFailure'
import { i18n } from './I18nCore'

const before = i18n.language
afterEach(() => i18n.changeLanguage(before))

test.each([
  { language: KnownLang.en, message: 'busy', reason: 'busy' },
  { language: KnownLang.en, message: '邀请码错误', reason: 'Unexpected error' },
  { language: KnownLang.zh, message: '邀请码错误', reason: '邀请码错误' },
  { language: KnownLang.zh, message: 'busy', reason: '出现意外错误' },
  { language: KnownLang.zh_TW, message: 'Error code 13: database or disk is full', reason: '手機儲存空間不足' },
  { language: KnownLang.zh, message: 'response error status:502', reason: '服务器返回异常' },
])('in $language, she reads of "$message" that $reason', async ({ language, message, reason }) => {
  await i18n.changeLanguage(language)
  expect(describeFailure(new Error(message))).toBe(reason)
})
