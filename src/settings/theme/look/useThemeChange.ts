import type { ThemeConfig } from '@/domain/theme/ThemeConfig'
import { useService } from '@/framework/store/hooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'

/** `change` gets the theme as it is stored when its turn comes, so that quick taps do not undo each other. */
export function useThemeChange(): (change: (theme: ThemeConfig) => ThemeConfig) => void {
  const periods = useService('PeriodService')
  const showFailure = useFailureNotice()
  return (change) => void periods.updateSetting('theme', change).catch(showFailure)
}
