import { type ReactNode, useId } from 'react'

import { InformationDialog, type InformationDialogProps } from './InformationDialog'
import { useMountedDialog } from './useMountedDialog'
import { useNotice } from './useNotice'

/**
 * Tells her something, and waits for her "OK". That may be the outcome of what she started on a screen that she has left
 * since: it then appears where she is, without the callbacks of that screen.
 */
export function useInfoDlg(props: InformationDialogProps = {}) {
  const id = useId()
  const tell = useNotice()
  return useMountedDialog(InformationDialog, props, (title: string, message: ReactNode) => tell(id, { title, message }))
}
