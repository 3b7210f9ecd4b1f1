import type { ViewStyle } from 'react-native'

import { getColor } from '@/resources/colors'

/** The button that leads on, from the welcome to the finish. */
export const mainButton = {
  width: 200,
  height: 50,
  borderRadius: 25,
  backgroundColor: getColor('Pink-40'),
} as const satisfies ViewStyle
