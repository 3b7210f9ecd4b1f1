import { type ImageStyle, type StyleProp, StyleSheet } from 'react-native'

import { MyImage } from '@/framework/ui/image/MyImage'
import { getBaseIcon, getCommIcon } from '@/resources/pictures/IconRegistry'

const PICTURES = {
  green: getBaseIcon('fill', 'tick-green-circular-white-border'),
  pink: getCommIcon('tick-pink-circular-white-border'),
  gray: getBaseIcon('fill', 'tick-gray-circular-white-border'),
}

interface TickProps {
  color?: keyof typeof PICTURES
  size?: number
  style?: StyleProp<ImageStyle>
}

export function Tick({ color = 'green', size = 20, style }: TickProps) {
  return <MyImage source={PICTURES[color]} style={[{ width: size, height: size }, style]} />
}

/** Overlaps the lower right corner of the view it stands in. */
export function CornerTick({ color, size = 16 }: Omit<TickProps, 'style'>) {
  return <Tick color={color} size={size} style={styles.corner} />
}

const styles = StyleSheet.create({
  corner: { position: 'absolute', right: -5, bottom: -5 },
})
