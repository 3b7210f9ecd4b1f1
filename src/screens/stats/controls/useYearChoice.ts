/*
 * Holds the logic of choosing a year, for either of two year fields in the shared filter. The year
 * can be stepped or picked in a dialog, whose element the caller must render.
 */
import { useToday } from '@/framework/store/hooks'
import { useListSelectDlg } from '@/framework/ui/dialogs/DialogHooks'
import { numberOptions, range } from '@/framework/ui/wheel/PickerOption'
import { useTrans } from '@/texts/AppI18n'

import { useChangeFilter, useStatFilter } from '../statHooks'

const YEARS_BACK = 10

type YearField = 'calendarYear' | 'eventYear'

export function useShownYear(field: YearField): number {
  const thisYear = new Date(useToday()).getFullYear()
  // An unset year, or 0, means the current one and moves on with it.
  return useStatFilter()[field] || thisYear
}

/** A year of the filter, and the dialog that chooses another. */
export function useYearChoice(field: YearField) {
  const { t } = useTrans()
  const thisYear = new Date(useToday()).getFullYear()
  const year = useShownYear(field)
  const changeFilter = useChangeFilter()
  const [yearDialog, show] = useListSelectDlg()

  const chooseYear = () =>
    show({
      title: t('dlg.selectYear'),
      data: numberOptions(range(thisYear - YEARS_BACK, thisYear)),
      value: year,
      onConfirm: (chosen) => changeFilter({ [field]: chosen }),
    })
  // Works on the filter it is handed; with no year chosen, a step of -1 stores last year.
  const stepYear = (step: number) => changeFilter((filter) => ({ [field]: (filter[field] || thisYear) + step }))

  return { year, label: `${t('dlg.selectYear')}, ${year}`, chooseYear, stepYear, yearDialog }
}
