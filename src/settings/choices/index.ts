/**
 * Settings that are chosen from a list, here and on Home. Each takes the host's list dialog. They have an `index.ts` of
 * their own: Home imports them, and the theme's previews import Home's parts.
 */
import { CalendarLangs, LangTypes } from '@/domain/languages'
import type { LangType } from '@/framework/constants'
import { getWeekDayName } from '@/framework/dates/dateNames'
import { useService, useSetting } from '@/framework/store/hooks'
import { useSaveSetting } from '@/framework/store/useSaveSetting'
import type { ListSelectDialogHandle } from '@/framework/ui/dialogs/ListSelectDialog'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { type TextKey, useTrans } from '@/texts/AppI18n'

/**
 * Taken from the dialog's handle, so the choices follow any change to its `show`.
 */
type ShowList = ListSelectDialogHandle['show']

/** To be spread into a row of a `GroupMenu`. */
interface Choice {
  /**
   * The present choice in words, for display in the row.
   */
  info: string
  action: () => void
}

/**
 * Saves through the settings service's own `setLanguage`, unlike the other two choices, and so has
 * to report a failure itself.
 */
export function useLanguageChoice(showList: ShowList): Choice {
  const { t } = useTrans()
  const settings = useService('SettingService')
  const showFailure = useFailureNotice()
  const value = useSetting('language')
  // A language with a `name` of its own is listed under it in every language; the other entries
  // are translated.
  const data = LangTypes.map((lang) => ({ value: lang.key, label: 'name' in lang ? lang.name : t(lang.nameKey) }))

  function onConfirm(chosen: LangType) {
    // Confirming the language already set saves nothing.
    if (chosen !== value) settings.setLanguage(chosen).catch(showFailure)
  }

  // A stored value that matches no entry is shown as following the system.
  return {
    info: data.find((option) => option.value === value)?.label ?? t('setting.followSystem'),
    action: () => showList({ title: t('setting.setLanguage'), data, value, onConfirm }),
  }
}

/**
 * `place` picks the wording only; both places read and save the same setting.
 */
export function useWeekStartChoice(showList: ShowList, place: 'home' | 'setting'): Choice {
  const { t } = useTrans()
  const titleKey = place === 'home' ? 'home.setWeekStartTitle' : 'setting.startOfWeek'
  // Any stored value but 0 counts as Monday, so one of the two entries is always selected.
  const value = useSetting('weekStart') === 0 ? 0 : 1
  const onConfirm = useSaveSetting('weekStart')
  const data = [
    { value: 0, label: t(`${place}.sunday`) },
    { value: 1, label: t(`${place}.monday`) },
  ]
  return { info: getWeekDayName(value, t), action: () => showList({ title: t(titleKey), data, value, onConfirm }) }
}

/**
 * The host passes the dialog's title, while entries and saving are the same everywhere.
 */
export function useCalendarLangChoice(showList: ShowList, titleKey: TextKey): Choice {
  const { t } = useTrans()
  const value = useSetting('calendarLang')
  const onConfirm = useSaveSetting('calendarLang')
  const data = CalendarLangs.map(({ key, nameKey }) => ({ value: key, label: t(nameKey) }))
  // Falls back to a fixed text when the stored key is not in the list.
  return {
    info: data.find((option) => option.value === value)?.label ?? t('setting.langLetter'),
    action: () => showList({ title: t(titleKey), data, value, onConfirm }),
  }
}
