import { getDefaultInitSetting } from '@/domain/members/InitSetting'
import { RecordMode } from '@/domain/members/RecordMode'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useService } from '@/framework/store/hooks'
import { useTrans } from '@/texts/AppI18n'

import { useApplyAnswers } from '../useApplyAnswers'
import { GreetingPage } from './GreetingPage'
import { useGoHome } from './useGoHome'

/** The first screen of a new installation, and of every start until a setup has been stored. */
export function SetupIndex({ navigation }: ScreenProps<'SetupIndex'>) {
  const { t } = useTrans()
  const settings = useService('SettingService')
  const members = useService('MemberService')
  const { apply, isLocked } = useApplyAnswers(useGoHome(), { onFailure: 'leave' })

  function onNext() {
    if (isLocked() || !navigation.isFocused()) return
    settings.updateRunningState('setupInProgress', true)
    navigation.replace('SetupSteps')
  }

  function onIgnore() {
    if (!navigation.isFocused()) return
    const answers = getDefaultInitSetting()
    // She signed in during a setup that was cut short: the defaults must not replace what her account has brought.
    if (settings.isLogin() && members.getMe().id) return apply({ ...answers, mode: RecordMode.Recovery })
    apply({ ...answers, lastStartTime: { ...answers.lastStartTime, skip: true } })
  }

  return (
    <GreetingPage
      greeting="welcome"
      message={t('setup.setupTimeInfo1', { appName: t('app.appName') })}
      main={{ title: t('setup.startSetup'), onPress: onNext }}
      lesser={{ title: t('setup.ignoreSetup'), onPress: onIgnore }}
    />
  )
}
