import { Utils } from '@/framework/util/Utils'
import { t } from '@/texts/AppI18n'

export function getFailureText(error: unknown): string {
  const isMute = !error || (error instanceof Error && !error.message)
  return isMute ? t('ai.tryAgainLater') : Utils.getErrorMsg(error, 800)
}
