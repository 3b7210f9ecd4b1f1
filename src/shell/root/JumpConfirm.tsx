import { Share } from '@/framework/share/Share'
import { ConfirmDialog, type ConfirmDialogHandle } from '@/framework/ui/dialogs/ConfirmDialog'

function register(dialog: ConfirmDialogHandle | null): void {
  Share.confirmDlg = dialog
}

/** The question that she is asked before anything leaves for another application. */
export function JumpConfirm() {
  return <ConfirmDialog ref={register} />
}
