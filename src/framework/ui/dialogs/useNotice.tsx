import { type ReactNode, use, useEffect, useRef } from 'react'

import { useTrans } from '../../i18n/FrameworkI18n'
import { OverlayLayersContext } from '../overlay/OverlayLayers'
import { InformationDialog, type InformationDialogHandle } from './InformationDialog'

export interface Notice {
  title?: string
  message?: ReactNode
}

/**
 * Tells her something wherever she is by now. The screen mounts nothing for it, and may be gone. A notice takes the
 * place of an open one with the same `id`.
 */
export function useNotice(): (id: string, notice: Notice) => void {
  // React Compiler skips a hook that calls only `use`. The function returned here would then be new at every render.
  'use memo'
  const overlays = use(OverlayLayersContext)
  return (id, notice) => {
    const content = <NoticeDialog notice={notice} onHidden={() => overlays?.remove(id)} />
    overlays?.put({ id, content, modal: false, leaving: false })
  }
}

function NoticeDialog({ notice, onHidden }: { notice: Notice; onHidden: () => void }) {
  const { t } = useTrans()
  const dialog = useRef<InformationDialogHandle>(null)
  useEffect(
    () => dialog.current?.show(notice.title ?? t('dlg.kindReminder'), notice.message ?? t('common.saveFailed')),
    [notice, t],
  )
  return <InformationDialog ref={dialog} onHidden={onHidden} />
}
