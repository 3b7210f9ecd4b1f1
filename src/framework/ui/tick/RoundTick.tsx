import { getBaseIcon } from '@/resources/pictures/IconRegistry'

import { MyImage } from '../image/MyImage'

/** The mark of a choice on a screen: green when chosen, grey otherwise. Its row carries the role and the state. */
export function RoundTick({ ticked, size = 22 }: { ticked: boolean; size?: number }) {
  const picture = getBaseIcon('fill', ticked ? 'tick-green-circular-white-border' : 'tick-gray-circular-white-border')
  return <MyImage source={picture} style={{ width: size, height: size }} />
}
