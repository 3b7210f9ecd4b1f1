import { reloadAppAsync } from 'expo'
import { BackHandler } from 'react-native'

import type { ExitApp } from './types'

// Android closes the window but keeps the process. Without the reload, its script would go on with the old choice.
export const exitApp: ExitApp = () => {
  BackHandler.exitApp()
  void reloadAppAsync('exit')
}
