import { use, useEffect, useRef } from 'react'

import { useTrans } from '../../i18n/FrameworkI18n'
import { log } from '../../util/log'
import { Refusal } from '../../util/Refusal'
import { OverlayLayersContext } from '../overlay/OverlayLayers'
import { InformationDialog, type InformationDialogHandle } from './InformationDialog'

/** Failures that come in a burst share one notice. */
const LAYER = 'failure-notice'

/**
 * Tells her that something failed, by default a save: `service.save(…).catch(showFailure)`. The screen mounts nothing
 * for it, and the notice appears even when the screen has been left in the meantime.
 */
export function useFailureNotice(): (error?: unknown, message?: string) => void {
  // React Compiler skips a hook that calls only `use`. The function returned here would then be new at every render.
  'use memo'
  const overlays = use(OverlayLayersContext)
  return (error, message) => {
    const isRefusal = error instanceof Refusal
    if (error !== undefined && !isRefusal) log.error('A command failed', error)
    const failure = { message: isRefusal ? error.message : message }
    const content = <FailureNotice failure={failure} onHidden={() => overlays?.remove(LAYER)} />
    overlays?.put({ id: LAYER, content, modal: false, leaving: false })
  }
}

function FailureNotice({ failure, onHidden }: { failure: { message?: string }; onHidden: () => void }) {
  const { t } = useTrans()
  const dialog = useRef<InformationDialogHandle>(null)
  useEffect(() => dialog.current?.show(t('dlg.kindReminder'), failure.message ?? t('common.saveFailed')), [failure, t])
  return <InformationDialog ref={dialog} onHidden={onHidden} />
}
