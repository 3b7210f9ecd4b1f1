import type { ViewStyle } from 'react-native'

/** Hides a view that keeps its layout and its scroll positions. */
export const concealed: ViewStyle = { opacity: 0, pointerEvents: 'none' }

/** Hides a whole screen in the same way. A browser then also leaves its content out of styling and layout. */
export const dormant: ViewStyle = { ...concealed }

/** Cuts off what lies beyond a view. A browser would otherwise scroll it, to show a focused control that lies there. */
export const clipped: ViewStyle = { overflow: 'hidden' }

/** For a large view that slides or fades: a browser then moves its picture instead of painting it at every frame. */
export const ownLayer: ViewStyle = {}

/** Whether a screen under another is taken out. A browser keeps it, or would draw it again while it slides back in. */
export const detachesCoveredScreens: boolean = true
