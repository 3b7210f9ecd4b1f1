import { View } from 'react-native'

import type { Theme } from '@/domain/theme/Theme'

import { type DayPresentation, getThemeColor } from './DayPresentation'

interface TodayPatchProps {
  frame: DayPresentation['frame']
  /** The size of the day's box. The patch lies behind it. */
  size: number
  theme: Theme | undefined
}

/** Lets her find today while another day is selected: a pale patch, which shows as a rim around a frame. */
export function TodayPatch({ frame, size, theme }: TodayPatchProps) {
  const rim = frame.kind === 'none' ? 0 : Math.round(size / 11)
  const borderRadius = size * (frame.shape === 'circle' ? 0.5 : 0.34) + rim
  const paint = { backgroundColor: getThemeColor(theme), opacity: rim ? 0.35 : 0.18 }
  return <View style={[{ position: 'absolute', inset: -rim, borderRadius }, paint]} />
}
