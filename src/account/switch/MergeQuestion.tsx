import { useEffect, useEffectEvent, useRef } from 'react'

import { useService } from '@/framework/store/hooks'
import { useConfirmDlg } from '@/framework/ui/dialogs/DialogHooks'
import { OverlayOwnerContext } from '@/framework/ui/overlay/OverlayLayers'
import { useTrans } from '@/texts/AppI18n'

/** Asks, in the middle of a sign-in, whether her records move into the account. The back key says no. */
export function MergeQuestion() {
  const { t } = useTrans()
  const login = useService('LoginService')
  const answer = useRef<(merge: boolean) => void>(undefined)
  const decline = () => answer.current?.(false)
  const [dialog, confirm] = useConfirmDlg({
    confirmText: t('app.merge'),
    cancelText: t('app.notMerge'),
    onHidden: decline,
  })

  const ask = useEffectEvent(async () => {
    // The spinner of the sign-in would lie over the buttons.
    const loading = login.getRunningState('globalLoading')
    login.updateGlobalLoading(false)
    const merge = await new Promise<boolean>((resolve) => {
      answer.current = resolve
      confirm(t('app.switchUserTitle'), t('app.switchUserContent'), () => resolve(true), decline)
    })
    login.updateGlobalLoading(loading)
    return merge
  })

  useEffect(() => {
    login.setMergeQuestion(() => ask())
    return () => {
      login.setMergeQuestion(undefined)
      answer.current?.(false)
    }
  }, [login])

  // She may be signing in to get past her lock.
  return <OverlayOwnerContext value={{ circle: 'signIn' }}>{dialog}</OverlayOwnerContext>
}
