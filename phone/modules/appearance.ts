import { done, expoModule, type Fake, nothing } from '../native/Fake'

/** The buttons of Android's navigation bar. With the phone in dark mode, a new window has light ones. */
export const navigationBar = () => ({ style: 'light' })

/** The splash screen, the fonts and the bars, none of which the layout needs. */
export default (({ os, keep }) => ({
  ExpoSplashScreen: expoModule({ preventAutoHideAsync: done, hide: nothing }),
  ExpoFontLoader: expoModule({ getLoadedFonts: () => [], loadAsync: done }),
  ExpoFontUtils: null,
  ExpoAsset: expoModule({ downloadAsync: async (uri: string) => `file:///cache/${uri}` }),
  ExpoNavigationBar:
    os === 'ios' ? null : expoModule({ setStyle: async (style: string) => void (keep(navigationBar).style = style) }),
})) satisfies Fake
