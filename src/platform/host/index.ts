import { registerRootComponent, reloadAppAsync, requireOptionalNativeModule } from 'expo'
import * as SplashScreen from 'expo-splash-screen'
import { AppRegistry, StatusBar } from 'react-native'

import type { Host } from './types'

interface NavigationBar {
  setStyle(style: 'dark'): Promise<void>
}

export const host: Host = {
  start(appName, loadRoot) {
    void SplashScreen.preventAutoHideAsync()
    // The generated native projects ask for Expo's name, "main".
    registerRootComponent(loadRoot())
    AppRegistry.registerComponent(appName, loadRoot)
  },

  hideSplash: () => SplashScreen.hide(),
  restart: () => void reloadAppAsync('start over'),

  styleSystemBars() {
    StatusBar.setBarStyle('dark-content')
    // Past its package, which sends a style only once. React Native gives each new window white buttons if the phone is
    // in dark mode. Null on iOS; fails while Android is still making the window.
    requireOptionalNativeModule<NavigationBar>('ExpoNavigationBar')
      ?.setStyle('dark')
      .catch(() => {})
  },

  // A phone takes it from the texts themselves.
  setLanguage: () => {},
}
