import { useNavigation } from '@react-navigation/native'
import { useRef, useState } from 'react'

import type { Navigation } from '@/framework/navigation/pages'
import { useLeaveGuard } from '@/framework/navigation/useLeaveGuard'
import { useService } from '@/framework/store/hooks'
import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import { getFailureText } from '../failureText'
import type { DateRange } from '../recognizedPeriods'

/** Imports for the member and says how it went. After a success she lands where she opened the import. */
export function useImport(memberKey: string) {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const members = useService('MemberService')
  const periods = useService('PeriodService')
  const [importing, setImporting] = useState(false)
  const isBusy = useRef(false)

  function leave() {
    if (navigation.isFocused()) navigation.pop(2)
  }

  const [infoDialog, inform] = useInfoDlg()
  // The back key closes a dialog without its button.
  const [successDialog, tellSuccess] = useInfoDlg({ onHidden: leave })
  // A screen that has gone could not tell her of a failure.
  useLeaveGuard({ holds: () => isBusy.current, ask: () => {} })

  function onImported({ length: count }: readonly unknown[]) {
    const message = <VeltoText style={getFont('Font-16B-Pink50')}>{t('ai.importedCount', { count })}</VeltoText>
    tellSuccess(t('ai.importSuccess'), message, leave)
  }

  async function run(ranges: readonly DateRange[]) {
    isBusy.current = true
    setImporting(true)
    await periods
      .importPeriods(ranges, memberKey)
      .then(onImported, (error) => inform(t('ai.importFailed'), getFailureText(error)))
    isBusy.current = false
    setImporting(false)
  }

  function confirmImport(ranges: readonly DateRange[]) {
    if (isBusy.current) return
    if (members.isMemberHealthMode(memberKey)) inform(t('ai.cannotImportTitle'), t('ai.periodModeOnly'))
    else if (members.isMemberReadOnly(memberKey)) inform(t('ai.cannotImportTitle'), t('home.notWritableMsg'))
    else void run(ranges)
  }

  const dialogs = (
    <>
      {infoDialog}
      {successDialog}
    </>
  )
  return { dialogs, importing, confirmImport }
}
