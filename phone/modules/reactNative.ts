import { done, type Fake, quiet, withConstants } from '../native/Fake'
import type { Display } from '../screen/Screen'

/** Asked for by React Native, Expo or a package, and not part of a release build. */
const ABSENT = [
  ...['NativeIdleCallbacksCxx', 'UIManager', 'BlobModule'],
  ...['NativeIntersectionObserverCxx', 'NativeMutationObserverCxx', 'NativeUnimoduleProxy', 'ExpoModulesCore'],
  ...['ExpoGo', 'ExpoUpdates', 'EXDevLauncher', 'NativeModulesProxy', 'DevSettings'],
]

/** The background tasks of which Android has heard that they are over. Until then it keeps the phone awake. */
export const endedTasks = (): number[] => []

export const windowOf = ({ width, height, fontScale }: Display) => ({ width, height, scale: 3, fontScale })

/** Those of React Native's own modules that only have to be there. */
export default (({ os, screen, keep, complain }) => {
  const size = windowOf(screen.display)
  const report = (error: { message: string }) => complain(`Uncaught: ${error.message}`)
  return {
    ...Object.fromEntries(ABSENT.map((name) => [name, null])),
    PlatformConstants: withConstants({
      reactNativeVersion: {},
      Version: 36,
      osVersion: '26.0',
      interfaceIdiom: 'phone',
    }),
    DeviceInfo: withConstants({ Dimensions: { window: size, screen: size }, isEdgeToEdge: true }),
    SourceCode: withConstants({
      scriptURL: os === 'ios' ? 'file:///app/main.jsbundle' : 'assets://index.android.bundle',
    }),
    AppState: withConstants({ initialAppState: 'active' }),
    I18nManager: withConstants({ isRTL: false }),
    StatusBarManager: withConstants({ HEIGHT: screen.display.insets.top }),
    NativeMicrotasksCxx: { queueMicrotask: (task: () => void) => void Promise.resolve().then(task).catch(report) },
    ExceptionsManager: quiet({ reportException: report }),
    ImageLoader: quiet({ prefetchImage: done, getSize: async () => (os === 'ios' ? [3, 4] : { width: 3, height: 4 }) }),
    NativePerformanceCxx: quiet({
      now: () => Date.now(),
      timeOrigin: () => 0,
      getSupportedPerformanceEntryTypes: () => [],
    }),
    Appearance: quiet(),
    FrameRateLogger: quiet(),
    NativeReactNativeFeatureFlagsCxx: quiet(),
    DeviceEventManager: quiet(),
    HeadlessJsTaskSupport: quiet({ notifyTaskFinished: (id: number) => keep(endedTasks).push(id) }),
    KeyboardObserver: quiet(),
    SoundManager: quiet(),
    RNSModule: quiet(),
    RNCSafeAreaContext: withConstants({
      initialWindowMetrics: { insets: screen.display.insets, frame: { x: 0, y: 0, ...size } },
    }),
  }
}) satisfies Fake
