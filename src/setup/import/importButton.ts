import type { ViewStyle } from 'react-native'

import { mainButton } from '../mainButton'

/** The button at the foot of each step of the import. */
export const importButton = (isActive = true): ViewStyle => ({ ...mainButton, opacity: isActive ? 1 : 0.5 })
