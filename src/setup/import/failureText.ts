import { describeFailure, findReason } from '@/framework/i18n/describeFailure'
import { Explanation } from '@/framework/util/Explanation'
import { t } from '@/texts/AppI18n'

export function getFailureText(error: unknown): string {
  const isMute = !error || (error instanceof Error && !error.message)
  return isMute ? t('ai.tryAgainLater') : describeFailure(error, 800)
}

/** For a photo that the phone cannot open: `photos.pick(source).catch(failUnopened)`. */
export function failUnopened(cause: unknown): never {
  // She can do something about a full phone.
  if (findReason(cause)) throw cause
  throw new Explanation(t('ai.photoUnopened'), { cause })
}
