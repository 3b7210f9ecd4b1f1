import {
  AndroidHaptics,
  impactAsync,
  ImpactFeedbackStyle,
  performAndroidHapticsAsync,
  selectionAsync,
} from 'expo-haptics'

import { device } from '../device'
import type { Haptics } from './types'

const IOS = { light: ImpactFeedbackStyle.Light, medium: ImpactFeedbackStyle.Medium, heavy: ImpactFeedbackStyle.Heavy }

// Android's own touch feedback: `impactAsync` would run the vibration motor there. The first two are alike on every
// phone, but "Keyboard_Press" fails before Android 8.1.
const ANDROID = {
  light: AndroidHaptics.Keyboard_Tap,
  medium: AndroidHaptics.Keyboard_Tap,
  heavy: AndroidHaptics.Long_Press,
}

const isIOS = device.os === 'ios'

export const haptics: Haptics = {
  impact: (strength) => (isIOS ? impactAsync(IOS[strength]) : performAndroidHapticsAsync(ANDROID[strength])),
  tick: () => (isIOS ? selectionAsync() : performAndroidHapticsAsync(AndroidHaptics.Clock_Tick)),
}
