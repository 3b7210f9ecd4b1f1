import type { ScreenProps } from '@/framework/navigation/pages'
import { useBackKey } from '@/framework/ui/overlay/useBackKey'
import { useTrans } from '@/texts/AppI18n'

import { useApplyAnswers } from '../useApplyAnswers'
import { GreetingPage } from './GreetingPage'
import { useGoHome } from './useGoHome'

/** Applies her answers. After a failure she is still here, to try again or to go back to them. */
export function Finish({ navigation, route }: ScreenProps<'SetupFinish'>) {
  const { t } = useTrans()
  const { apply, isLocked } = useApplyAnswers(useGoHome(), { onFailure: 'stay' })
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
