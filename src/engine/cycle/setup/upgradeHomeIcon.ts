import { getThemeHomeIcon, isOldHomeIcon } from '@/domain/home/homeIcons'
import type { BaseService } from '@/framework/modules/BaseService'

/** Moves a home pattern chosen under an older version into the theme. */
export async function upgradeHomeIcon(service: BaseService): Promise<void> {
  const oldKey = service.getSetting('oldHomeIconKey')
  if (!oldKey) return
  await service.command((change) => {
    const theme = service.getSetting('theme')
    const homeIcon = getThemeHomeIcon(oldKey).key
    if (isOldHomeIcon(oldKey) && oldKey !== theme.homeIcon && homeIcon !== theme.homeIcon) {
      change.saveSetting('theme', { ...theme, homeIcon })
    }
    change.saveSetting('oldHomeIconKey', null)
  })
}
