import type { ViewStyle } from 'react-native'

/** Hides a view that keeps its layout and its scroll positions. */
export const concealed: ViewStyle = { opacity: 0, pointerEvents: 'none' }
