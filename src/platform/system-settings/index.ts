import { Linking } from 'react-native'

import type { SystemSettings } from './types'

export const systemSettings: SystemSettings = { openAppPage: () => Linking.openSettings() }
