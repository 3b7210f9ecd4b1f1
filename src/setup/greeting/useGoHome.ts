import { useNavigation } from '@react-navigation/native'

import type { Navigation } from '@/framework/navigation/pages'
import { useService } from '@/framework/store/hooks'

/** Ends the setup: the main tabs take the place of all its screens. */
export function useGoHome(): (showImageImportTip?: boolean) => void {
  const navigation = useNavigation<Navigation>()
  const settings = useService('SettingService')
  return (showImageImportTip) => {
    settings.updateRunningState('setupInProgress', false)
    navigation.reset({
      index: 0,
      routes: [{ name: 'Index', params: showImageImportTip ? { showImageImportTip } : undefined }],
    })
  }
}
