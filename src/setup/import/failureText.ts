import { describeFailure } from '@/framework/i18n/describeFailure'
import { t } from '@/texts/AppI18n'

export function getFailureText(error: unknown): string {
  const isMute = !error || (error instanceof Error && !error.message)
  return isMute ? t('ai.tryAgainLater') : describeFailure(error, 800)
}
