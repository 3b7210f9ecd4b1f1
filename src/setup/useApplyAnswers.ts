import { useRef } from 'react'

import type { InitSetting } from '@/domain/members/InitSetting'
import { useService } from '@/framework/store/hooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { Utils } from '@/framework/util/Utils'
import { useTrans } from '@/texts/AppI18n'

/** The screen stays this long at least, or the second of two taps would press what the next one has in that place. */
const DOUBLE_TAP_MS = 300

/**
 * Applies her answers, once. From the first tap on the screen `isLocked`, and only a failure that keeps her on it opens
 * it again: a screen that is sliding away still takes taps.
 */
export function useApplyAnswers(leave: () => void, { onFailure }: { onFailure: 'stay' | 'leave' }) {
  const { t } = useTrans()
  const periods = useService('PeriodService')
  const showFailure = useFailureNotice()
  const locked = useRef(false)

  async function apply(answers: InitSetting) {
    if (locked.current) return
    locked.current = true
    periods.updateGlobalLoading(true)
    const [outcome] = await Promise.allSettled([periods.initSetting(answers), Utils.sleep(DOUBLE_TAP_MS)])
    if (outcome.status === 'rejected') {
      showFailure(outcome.reason, t('setup.initFailed', { errorMsg: Utils.getErrorMsg(outcome.reason) }))
      locked.current = onFailure === 'leave'
    }
    periods.updateGlobalLoading(false)
    if (locked.current) leave()
  }

  return { apply: (answers: InitSetting) => void apply(answers), isLocked: () => locked.current }
}
