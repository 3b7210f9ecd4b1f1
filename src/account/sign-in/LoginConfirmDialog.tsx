import { useNavigation } from '@react-navigation/native'
import { type Ref, useEffect, useEffectEvent, useRef } from 'react'

import type { Navigation } from '@/framework/navigation/pages'
import { ConfirmFrame } from '@/framework/ui/dialogs/ConfirmFrame'
import type { DialogHandle } from '@/framework/ui/dialogs/CuteAlert'
import { DialogBody, DialogMessage } from '@/framework/ui/dialogs/DialogBody'
import { useDialog } from '@/framework/ui/dialogs/useDialog'
import { useTrans } from '@/texts/AppI18n'

import { AgreementLine } from '../legal/AgreementLine'

interface Question {
  title?: string
  msg?: string
  /** She signs in from here, and so has to agree here. */
  directLogin?: boolean
  onOK?: () => void
  onCancel?: () => void
}

interface Held extends Question {
  accepted?: boolean
  refusals?: number
}

export function LoginConfirmDialog({ ref }: { ref?: Ref<DialogHandle<[question: Question]>> }) {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const { frame, state, update, hide } = useDialog(ref, {}, (_held, question): Held => question)
  const { directLogin, accepted = false, refusals = 0 } = state

  // The dialog would cover a legal page. So it hides while she reads one, and comes back with its tick as it was.
  const isPending = useRef(false)
  const makeWay = useEffectEvent(() => {
    isPending.current = frame.current?.isShowing() ?? false
    update({ refusals: 0 })
    hide()
  })
  const comeBack = useEffectEvent(() => {
    if (isPending.current) frame.current?.show()
    isPending.current = false
  })
  useEffect(() => navigation.addListener('blur', () => makeWay()), [navigation])
  useEffect(() => navigation.addListener('focus', () => comeBack()), [navigation])

  const onOK = () => {
    if (directLogin && !accepted) return update({ refusals: refusals + 1 })
    hide()
    state.onOK?.()
  }

  const onCancel = () => {
    hide()
    state.onCancel?.()
  }

  return (
    <ConfirmFrame
      ref={frame}
      keepShowing
      title={state.title}
      cancelText={t('dlg.nextTime')}
      confirmText={t('login.goLogin')}
      {...{ onOK, onCancel }}
    >
      <DialogBody>
        <DialogMessage>{state.msg}</DialogMessage>
        {directLogin && (
          <AgreementLine accepted={accepted} refusals={refusals} onAccept={() => update({ accepted: !accepted })} />
        )}
      </DialogBody>
    </ConfirmFrame>
  )
}
