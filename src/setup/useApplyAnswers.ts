import { useRef } from 'react'

import type { InitSetting } from '@/domain/members/InitSetting'
import { describeFailure } from '@/framework/i18n/describeFailure'
import { useModuleManager } from '@/framework/store/hooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { useTrans } from '@/texts/AppI18n'

/**
 * Applies her answers, once. The first tap locks the screen, because a screen that slides away still takes taps. Only a
 * failure that keeps her on the screen unlocks it.
 */
export function useApplyAnswers(leave: () => void, { onFailure }: { onFailure: 'stay' | 'leave' }) {
  const { t } = useTrans()
  const { services } = useModuleManager()
  const periods = services.PeriodService
  const showFailure = useFailureNotice()
  const locked = useRef(false)

  function onFailed(error: unknown) {
    showFailure(error, t('setup.initFailed', { errorMsg: describeFailure(error) }))
    locked.current = onFailure === 'leave'
  }

  async function apply(answers: InitSetting) {
    if (locked.current) return
    locked.current = true
    // Joining a friend can take most of a minute.
    await periods.spinUntilDone(periods.initSetting(answers)).catch(onFailed)
    if (locked.current) leave()
  }

  return { apply: (answers: InitSetting) => void apply(answers), isLocked: () => locked.current }
}
