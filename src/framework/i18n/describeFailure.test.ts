import { afterEach, expect, test } from 'vitest'

import { KnownLang } from '../constants'
import { Explanation } from '../util/Explanation'
import { Refusal } from '../util/Refusal'
import { describeFailure } from './describeFailure'
import { i18n } from './I18nCore'

const { en, zh, zh_TW } = KnownLang
const before = i18n.language
afterEach(() => i18n.changeLanguage(before))

test.each([
  { language: en, error: new Explanation('邀请码错误'), reason: '邀请码错误' },
  { language: zh, error: new Explanation('wrong password'), reason: 'wrong password' },
  { language: zh, error: new Refusal('the network of friends is full'), reason: 'the network of friends is full' },
  { language: zh, error: new Explanation('unknown accessToken'), reason: '登录已失效，请重新登录' },
  { language: en, error: new Explanation(''), reason: 'Unexpected error' },
])('what was written for her stays as it is: in $language, $error', async ({ language, error, reason }) => {
  await i18n.changeLanguage(language)
  expect(describeFailure(error)).toBe(reason)
})

const REJECTED = "Call to function 'NativeStatement.runAsync' has been rejected.\n→ Caused by: "

test.each([
  {
    language: en,
    message: `${REJECTED}Error code 13: database or disk is full`,
    reason: 'The storage of this phone is full',
  },
  { language: en, message: 'The user canceled the authorization attempt', reason: 'The operation was cancelled' },
  { language: en, message: 'get response error', reason: 'The server did not answer as expected' },
  { language: zh, message: 'response error status:502', reason: '服务器返回异常' },
  { language: zh_TW, message: 'Error code 13: database or disk is full', reason: '手機儲存空間不足' },
  { language: en, message: '网络连接失败，请稍后重试', reason: 'Network connection failed. Please try again later.' },
  { language: en, message: 'Cannot read properties of undefined', reason: 'Unexpected error' },
])('what tells developers is translated: in $language, "$message"', async ({ language, message, reason }) => {
  await i18n.changeLanguage(language)
  expect(describeFailure(new Error(message))).toBe(reason)
})
