import { done, expoModule, type Fake, nothing } from '../native/Fake'

/** The splash screen, the fonts and the bars, none of which the layout needs. */
export default (() => ({
  ExpoSplashScreen: expoModule({ preventAutoHideAsync: done, hide: nothing }),
  ExpoFontLoader: expoModule({ getLoadedFonts: () => [], loadAsync: done }),
  ExpoFontUtils: null,
  ExpoAsset: expoModule({ downloadAsync: async (uri: string) => `file:///cache/${uri}` }),
  ExpoNavigationBar: expoModule({ setStyle: done, setHidden: done }),
})) satisfies Fake
