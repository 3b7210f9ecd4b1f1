/*
 * Draws the ticked or unticked picture in a square; pressing and accessibility are left to its
 * parent.
 */
import { getIcon } from '@/resources/pictures/FrameworkIcons'

import { MyImage } from '../image/MyImage'

export function TickMark({ ticked, size }: { ticked: boolean; size: number }) {
  const picture = getIcon(ticked ? 'icon-select-with-no-edge' : 'icon-unselect-with-no-edge')
  return <MyImage source={picture} style={{ width: size, height: size }} />
}
