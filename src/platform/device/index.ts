import { nativeApplicationVersion, nativeBuildVersion } from 'expo-application'
import * as ExpoDevice from 'expo-device'
import { getLocales } from 'expo-localization'
import { Platform } from 'react-native'

import { getAndroidPackages } from '../links/androidPackages'
import { toPhoneLocale } from './phoneLocale'
import type { Device } from './types'

export const device: Device = {
  os: Platform.OS === 'ios' ? 'ios' : 'android',
  systemName: ExpoDevice.osName ?? '',
  systemVersion: ExpoDevice.osVersion ?? '',
  brand: ExpoDevice.brand ?? '',
  model: ExpoDevice.modelName ?? '',
  distChannel: process.env.EXPO_PUBLIC_DIST_CHANNEL,
  get versionName() {
    return nativeApplicationVersion ?? ''
  },
  get buildNumber() {
    return nativeBuildVersion ?? ''
  },
  getInstaller: async () => (await getAndroidPackages()?.getInstaller()) ?? '',
  getLocale: () => toPhoneLocale(getLocales()[0].languageTag),
}
