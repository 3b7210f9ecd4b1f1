import { AppRegistry } from 'react-native'

import type { RegisterBackgroundTask } from './types'

export const registerBackgroundTask: RegisterBackgroundTask = (name, run) =>
  AppRegistry.registerHeadlessTask(name, () => run)
