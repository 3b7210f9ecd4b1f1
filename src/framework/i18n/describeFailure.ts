import { isUnknownToken } from '../server/answers'
import { Explanation } from '../util/Explanation'
import { Utils } from '../util/Utils'
import { type FrameworkTextKey, t } from './FrameworkI18n'

/** What the parts of the application, the database and the phone's system write for developers, and what it means for her. */
const MEANINGS: readonly [message: RegExp, meaning: FrameworkTextKey][] = [
  [/response error|oversized answer/, 'common.badAnswer'],
  // `ServerApi` says it in the language of that moment, and a failure of sync may be read in another.
  [/timeout|timed out|network|offline|网络|網路/i, 'common.networkFailed'],
  [/user changed|round abandoned|sync closed/, 'common.interrupted'],
  [/not login|relogin|accessToken/, 'common.notSignedIn'],
  [/cancel/i, 'common.cancelled'],
  [/disk is full|no space/i, 'common.storageFull'],
]

/**
 * Why something has failed, for notices such as "Save Failed【…】". What was written for her stays as it is. Logs and
 * reports take `Utils.getErrorMsg`, which translates nothing.
 */
export function describeFailure(error: unknown, max?: number): string {
  return findReason(error, max) ?? t('common.unexpected')
}

/** Nothing if only a developer could say what has failed. */
export function findReason(error: unknown, max?: number): string | undefined {
  if (error instanceof Explanation && error.message && !isUnknownToken(error)) return Utils.getErrorMsg(error, max)
  // A phone's module names the call first. The cause stands at the end.
  const message = Utils.getErrorMsg(error, Infinity)
  const [, meaning] = MEANINGS.find(([pattern]) => pattern.test(message)) ?? []
  return meaning && t(meaning)
}
