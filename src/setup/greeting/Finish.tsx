import { RecordMode } from '@/domain/members/RecordMode'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useService } from '@/framework/store/hooks'
import { useBackKey } from '@/framework/ui/overlay/useBackKey'
import { useTrans } from '@/texts/AppI18n'

import { useApplyAnswers } from '../useApplyAnswers'
import { GreetingPage } from './GreetingPage'
import { useGoHome } from './useGoHome'

/** Applies her answers. After a failure she is still here, to try again or to go back to them. */
export function Finish({ navigation, route }: ScreenProps<'SetupFinish'>) {
  const { t } = useTrans()
  const periods = useService('PeriodService')
  const goHome = useGoHome()
  const lacksPast = () => route.params.setting.mode === RecordMode.Period && periods.getPeriods().length <= 1
  const { apply, isLocked } = useApplyAnswers(() => goHome(lacksPast()), { onFailure: 'stay' })
  useBackKey(isLocked)

  function onNext() {
    if (navigation.isFocused()) apply(route.params.setting)
  }

  function onPrev() {
    if (!isLocked() && navigation.isFocused()) navigation.goBack()
  }

  return (
    <GreetingPage
      greeting="thanks"
      message={t('setup.finishDesc1', { appName: t('app.appName') })}
      main={{ title: t('setup.startUsing'), onPress: onNext }}
      lesser={{ title: t('setup.preStep'), onPress: onPrev }}
    />
  )
}
