/*
 * Mounts three dialogs and puts their handles into fields of `Share` and `URLUtil`, through which
 * code outside the components can reach them.
 */
import { Share } from '@/framework/share/Share'
import { ConfirmDialog, type ConfirmDialogHandle } from '@/framework/ui/dialogs/ConfirmDialog'
import { InformationDialog, type InformationDialogHandle } from '@/framework/ui/dialogs/InformationDialog'
import { MiStoreConfirm, type StoreConfirmHandle, StoreJumpConfirm } from '@/framework/ui/dialogs/StoreConfirm'
import { DeviceUtil } from '@/framework/util/DeviceUtil'
import { URLUtil } from '@/links'

const StoreDialog = DeviceUtil.isIOS ? StoreJumpConfirm : MiStoreConfirm

/**
 * React calls this with the handle on mounting and with null on unmounting. It stands outside the
 * component because a new function in each render would make React clear and set the fields every
 * time.
 */
function registerConfirm(dialog: ConfirmDialogHandle | null): void {
  Share.confirmDlg = dialog
  URLUtil.confirmDlg = dialog
}

function registerInfo(dialog: InformationDialogHandle | null): void {
  URLUtil.infoDlg = dialog
}

function registerStore(dialog: StoreConfirmHandle | null): void {
  URLUtil.storeDlg = dialog
}

/** The dialogs that ask her before another application is opened, and tell her when that fails. */
export function JumpConfirm() {
  return (
    <>
      <ConfirmDialog ref={registerConfirm} onHidden={() => URLUtil.onConfirmHidden()} />
      <InformationDialog ref={registerInfo} />
      <StoreDialog ref={registerStore} />
    </>
  )
}
