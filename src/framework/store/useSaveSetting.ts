import type { SettingKey, SettingValues } from '../catalogue'
import { useFailureNotice } from '../ui/dialogs/useFailureNotice'
import { useService } from './hooks'

/** The handler of a control that shows a stored setting. A failed save is told, and the control stays as it was. */
export function useSaveSetting<Key extends SettingKey>(key: Key): (value: SettingValues[Key]) => void {
  const settings = useService('SettingService')
  const showFailure = useFailureNotice()
  return (value) => void settings.saveSetting(key, value).catch(showFailure)
}
