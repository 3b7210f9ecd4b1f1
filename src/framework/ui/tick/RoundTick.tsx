import { getBaseIcon, getCommIcon } from '@/resources/pictures/IconRegistry'

import { MyImage } from '../image/MyImage'

const PICTURES = {
  green: getBaseIcon('fill', 'tick-green-circular-white-border'),
  pink: getCommIcon('tick-pink-circular-white-border'),
  gray: getBaseIcon('fill', 'tick-gray-circular-white-border'),
}

export interface RoundTickProps {
  ticked: boolean
  size?: number
  color?: 'green' | 'pink'
}

/** The mark of a choice on a screen: coloured when chosen, grey otherwise. Its row carries the role and the state. */
export function RoundTick({ ticked, size = 22, color = 'green' }: RoundTickProps) {
  return <MyImage source={PICTURES[ticked ? color : 'gray']} style={{ width: size, height: size }} />
}
