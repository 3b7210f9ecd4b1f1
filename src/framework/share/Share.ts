import { shareSheet } from '@/platform/share-sheet'
import type { ShareContent } from '@/platform/share-sheet/types'

import { t } from '../i18n/FrameworkI18n'
import type { ConfirmDialogHandle } from '../ui/dialogs/ConfirmDialog'
import { DeviceUtil } from '../util/DeviceUtil'
import { Utils } from '../util/Utils'

/** Lets the question leave the screen before the system's sheet comes over it. */
const CLOSING_MS = 200

/** The one way to the system's share sheet. */
export const Share = {
  /** The root's confirmation, while it is mounted. */
  confirmDlg: null as Pick<ConfirmDialogHandle, 'show'> | null,

  /** Asks first, with `message` as what the application is about to do. Fails with "user canceled" on a no. */
  async share(content: ShareContent, message = ''): Promise<void> {
    const dialog = Share.confirmDlg
    if (dialog) {
      const question = t('dlg.shareToOtherApp', { appName: t('common.appName'), message })
      await new Promise<void>((resolve, reject) =>
        dialog.show(t('dlg.confirmShare'), question, resolve, () => reject(new Error('user canceled'))),
      )
      await Utils.sleep(CLOSING_MS)
    }
    // Given a text as well, some applications on iOS take the text and drop the picture.
    return shareSheet.open(DeviceUtil.isIOS ? { url: content.url } : content)
  },
}
