import { AppRegistry } from 'react-native'

import type { RegisterBackgroundTask } from './types'

export const registerBackgroundTask: RegisterBackgroundTask = (name, run) =>
  AppRegistry.registerHeadlessTask(name, () => async (data) => {
    try {
      await run(data)
    } catch (error) {
      // React Native would never report the end of a task that fails, and Android would keep the phone awake for it.
      console.error(`${name} failed`, error)
    }
  })
