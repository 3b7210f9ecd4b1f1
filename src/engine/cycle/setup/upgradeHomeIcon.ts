import { getThemeHomeIcon, isOldHomeIcon } from '@/domain/home/homeIcons'
import { getDefaultTheme } from '@/domain/theme/ThemeConfig'
import type { BaseService } from '@/framework/modules/BaseService'

/** Moves a home pattern chosen under an older version into the theme. */
export async function upgradeHomeIcon(service: BaseService): Promise<void> {
  const oldKey = service.getSetting('oldHomeIconKey')
  if (!oldKey) return
  const theme = service.getSetting('theme') ?? getDefaultTheme()
  const homeIcon = getThemeHomeIcon(oldKey).key
  if (isOldHomeIcon(oldKey) && oldKey !== theme.homeIcon && homeIcon !== theme.homeIcon) {
    await service.saveSetting('theme', { ...theme, homeIcon })
  }
  // Last, so that her choice is still there for the next start when the theme could not be saved.
  await service.saveSetting('oldHomeIconKey', null)
}
