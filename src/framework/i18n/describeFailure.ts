import { KnownLang } from '../constants'
import { Utils } from '../util/Utils'
import { type FrameworkTextKey, getLanguage, t } from './FrameworkI18n'

/** What the parts of the application, the database and the server write for developers, and what it means for her. */
const MEANINGS: readonly [message: RegExp, meaning: FrameworkTextKey][] = [
  [/response error|oversized answer/, 'common.badAnswer'],
  [/timeout|timed out|network|offline/i, 'common.networkFailed'],
  [/user changed|round abandoned|sync closed/, 'common.interrupted'],
  [/not login|relogin|accessToken/, 'common.notSignedIn'],
  [/cancel/i, 'common.cancelled'],
  [/disk is full|no space/i, 'common.storageFull'],
]

const CHINESE = /[\u3400-\u9fff]/

/**
 * Why something has failed, in her language: for notices such as "Save Failed【…】". Messages that are in her language
 * already stay as they are. Logs and reports take `Utils.getErrorMsg`, which translates nothing.
 */
export function describeFailure(error: unknown, max?: number): string {
  const message = Utils.getErrorMsg(error, max)
  if (CHINESE.test(message) === (getLanguage() !== KnownLang.en)) return message
  const [, meaning = 'common.unexpected'] = MEANINGS.find(([pattern]) => pattern.test(message)) ?? []
  return t(meaning)
}
