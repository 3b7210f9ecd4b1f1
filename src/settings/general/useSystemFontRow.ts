import { type ReactElement, useState } from 'react'

import { useConfirmDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import type { GroupMenuItem } from '@/framework/ui/group-menu/MenuItem'
import { switchRow } from '@/framework/ui/group-menu/switchRow'
import { DeviceUtil } from '@/framework/util/DeviceUtil'
import { exitApp } from '@/platform/exit'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

/** Long enough to see the switch move. */
const EXIT_DELAY_MS = 200

/** The text styles are built at the start, so a change of font ends the application. */
export function useSystemFontRow(): [dialog: ReactElement, row: GroupMenuItem] {
  const { t } = useTrans()
  const [isOn, setOn] = useState(DeviceUtil.getUseSystemFont)
  const [dialog, confirm] = useConfirmDlg({ confirmText: t('common.confirm') })
  const showFailure = useFailureNotice()

  function change(wanted: boolean) {
    try {
      DeviceUtil.setUseSystemFont(wanted)
      setOn(wanted)
      setTimeout(exitApp, EXIT_DELAY_MS)
    } catch (error) {
      showFailure(error)
    }
  }

  const ask = (wanted: boolean) => confirm(t('dlg.kindReminder'), t('setting.restartAppTip'), () => change(wanted))
  const row = {
    key: 'useSystemFont',
    icon: getBaseIcon('lineal-color', 'text-type'),
    title: t('setting.useSystemFont'),
    subTitle: t('setting.useSystemFontTip'),
    subTitleLines: 3,
  }
  return [dialog, switchRow(row, isOn, ask)]
}
