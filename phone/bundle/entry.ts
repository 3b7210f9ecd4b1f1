import './logs'
import '@/shell/main'
import { AppRegistry, DeviceEventEmitter } from 'react-native'

/** What a test may reach inside the bundle. Nothing of it is loaded before a test asks. */
const inside = {
  navigation: (): typeof import('@/framework/navigation/navigationRef') =>
    require('@/framework/navigation/navigationRef'),
  routes: (): typeof import('@/shell/routes') => require('@/shell/routes'),
  samples: (): typeof import('@/shell/sampleParams') => require('@/shell/sampleParams'),
  application: (): typeof import('@/shell/application') => require('@/shell/application'),
  facilities: (): typeof import('./facilities') => require('./facilities'),
  uiEvents: (): typeof import('./reanimated').uiEvents => require('./reanimated').uiEvents,
  systemEvents: (): typeof DeviceEventEmitter => DeviceEventEmitter,
  knownStyles: (): object => require('react-native/Libraries/Components/View/ReactNativeStyleAttributes').default,
}
export type Inside = typeof inside

Object.assign(globalThis, { inside })
AppRegistry.registerComponent('planted', () => require('./Planted').Planted)
AppRegistry.registerComponent('showroom', () => require('@/shell/showroom/Showroom').Showroom)
