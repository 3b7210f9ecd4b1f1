import { reloadAppAsync } from 'expo'
import { BackHandler } from 'react-native'

import type { ExitApp } from './types'

// Android closes the window but keeps the process, whose script would return with all that it read at its start.
export const exitApp: ExitApp = () => {
  BackHandler.exitApp()
  void reloadAppAsync('exit')
}
