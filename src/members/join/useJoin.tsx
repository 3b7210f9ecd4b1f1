import type { ReactElement } from 'react'

import { useCheckLoginDlg } from '@/account'
import { useMountedDialog } from '@/framework/ui/dialogs/useMountedDialog'
import { useTrans } from '@/texts/AppI18n'

import { SearchInvite } from './SearchInvite'

/** The login gate with `loginMessage`, and behind it the join dialog. The element must stay mounted while she signs in. */
export function useJoin(loginMessage: string): [element: ReactElement, join: () => void] {
  const { t } = useTrans()
  const [gate, needLogin] = useCheckLoginDlg()
  const [dialog, show] = useMountedDialog(SearchInvite, {})
  const element = (
    <>
      {gate}
      {dialog}
    </>
  )
  return [element, () => needLogin(t('dlg.kindReminder'), loginMessage, () => show())]
}
