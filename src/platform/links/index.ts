/*
 * Opens addresses through React Native, and Android applications through the native module.
 */
import { Linking } from 'react-native'

import { getAndroidPackages } from './androidPackages'
import type { Links } from './types'

export const links: Links = {
  canOpen: (url) => Linking.canOpenURL(url),
  open: (url) => Linking.openURL(url),
  // Where the module is null, the answer is false, while `openApp` fails.
  isInstalled: async (packageName) => (await getAndroidPackages()?.isInstalled(packageName)) ?? false,
  async openApp(packageName, url) {
    const packages = getAndroidPackages()
    if (!packages) throw new Error('this system has no packages')
    await packages.open(packageName, url ?? null)
  },
}
