import { BackHandler, type NativeEventSubscription } from 'react-native'

import type { BackKeySource } from './types'

let subscription: NativeEventSubscription | undefined

export const backKeySource = {
  listen(onPress) {
    // The phone asks its newest listener first, and the navigation container adds its own in an effect that runs after
    // those of its screens. The timer adds ours after all current effects, so that it is the newest.
    setTimeout(() => {
      subscription?.remove()
      subscription = BackHandler.addEventListener('hardwareBackPress', onPress)
    }, 0)
  },
} satisfies BackKeySource
