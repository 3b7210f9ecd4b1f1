import { useEffect, useEffectEvent, useSyncExternalStore } from 'react'

import { useRunning, useService } from '@/framework/store/hooks'
import { useConfirmDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { useOverlayLayers } from '@/framework/ui/overlay/OverlayLayers'
import { Prompt } from '@/framework/ui/overlay/Prompt'
import { useTrans } from '@/texts/AppI18n'

import { startOver } from './useStartup'

/**
 * Her damaged file has refused a sign-in, a sign-out or a deletion, and will refuse the next one too. Only another file
 * helps. She is asked once she has closed the notice of the failure.
 */
export function StartOverQuestion() {
  const isDue = useRunning('isFileInTheWay')
  const overlays = useOverlayLayers()
  const isCovered = useSyncExternalStore(overlays.subscribe, () =>
    overlays.getLayers().some(({ modal, prompt }) => modal && !prompt),
  )
  return isDue && !isCovered && <Question />
}

function Question() {
  const { t } = useTrans()
  const settings = useService('SettingService')
  const showFailure = useFailureNotice()
  const onAnswer = () => settings.updateRunningState('isFileInTheWay', false)
  const [question, ask] = useConfirmDlg({ confirmText: t('app.startOver'), emphasizeCancel: true, onHidden: onAnswer })
  const show = useEffectEvent(() =>
    ask(t('app.startOver'), t('app.startOverMessage'), () => void startOver().catch(showFailure)),
  )
  useEffect(() => show(), [])
  return <Prompt>{question}</Prompt>
}
