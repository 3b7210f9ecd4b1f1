import type { ThemeConfig } from '@/domain/theme/ThemeConfig'
import { MainModuleName } from '@/framework/constants'
import { useService } from '@/framework/store/hooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'

/** `change` gets the theme as it is stored when its turn comes, so that quick taps do not undo each other. */
export function useThemeChange(): (change: (theme: ThemeConfig) => ThemeConfig) => void {
  const periods = useService('PeriodService')
  const showFailure = useFailureNotice()
  return (change) => void periods.updateSetting('theme', change).catch(showFailure)
}

/** Choosing again what is chosen writes nothing, so it cannot undo a newer theme that her other phone has yet to send. */
export function useThemeChoice<Field extends 'homeIcon' | 'shape'>(field: Field): (choice: ThemeConfig[Field]) => void {
  const settings = useService('SettingService')
  const showFailure = useFailureNotice()
  return (choice) =>
    void settings
      .command((change) => {
        const theme = settings.getSetting('theme')
        // Until a theme is stored, every start picks the picture at random.
        const isByLot = field === 'homeIcon' && !settings.getSettingRecord(change.userId, MainModuleName, 'theme')
        if (isByLot || theme[field] !== choice) change.saveSetting('theme', { ...theme, [field]: choice })
      })
      .catch(showFailure)
}
