import { registerRootComponent } from 'expo'
import { NavigationBar } from 'expo-navigation-bar'
import * as SplashScreen from 'expo-splash-screen'
import { AppRegistry, Platform, StatusBar } from 'react-native'

import type { Host } from './types'

export const host: Host = {
  start(appName, loadRoot) {
    void SplashScreen.preventAutoHideAsync()
    // The generated native projects ask for Expo's name, "main".
    registerRootComponent(loadRoot())
    AppRegistry.registerComponent(appName, loadRoot)
  },

  hideSplash: () => SplashScreen.hide(),

  styleSystemBars() {
    StatusBar.setBarStyle('dark-content')
    if (Platform.OS === 'android') NavigationBar.setStyle('dark')
  },

  // A phone takes it from the texts themselves.
  setLanguage: () => {},
}
