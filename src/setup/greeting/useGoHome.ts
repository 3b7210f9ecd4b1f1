import { useNavigation } from '@react-navigation/native'

import type { Navigation } from '@/framework/navigation/pages'
import { useService } from '@/framework/store/hooks'

/** Ends the setup: the main tabs take the place of all its screens. */
export function useGoHome(): () => void {
  const navigation = useNavigation<Navigation>()
  const settings = useService('SettingService')
  return () => {
    settings.updateRunningState('setupInProgress', false)
    navigation.reset({ index: 0, routes: [{ name: 'Index' }] })
  }
}
