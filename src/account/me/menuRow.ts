import type { GroupMenuItem } from '@/framework/ui/group-menu/MenuItem'
import { getBaseIcon, type IconKey } from '@/resources/pictures/IconRegistry'

export type MenuIcon = IconKey<'lineal-color'>

export function menuRow(
  icon: MenuIcon,
  title: string,
  action: () => void,
  more?: Partial<GroupMenuItem>,
): GroupMenuItem {
  return { key: icon, icon: getBaseIcon('lineal-color', icon), title, action, ...more }
}
