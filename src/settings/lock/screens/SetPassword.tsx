import { useRef, useState } from 'react'

import type { ScreenProps } from '@/framework/navigation/pages'
import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { type TextKey, useTrans } from '@/texts/AppI18n'

import { type BoardStatus, PasswordBoard } from '../board/PasswordBoard'

const FEWEST_DOTS = 4

interface Verdict {
  status: BoardStatus
  msg: TextKey
}

const FIRST: Verdict = { status: 'normal', msg: 'lock.drawUnlockPassword' }
const AGAIN: Verdict = { status: 'normal', msg: 'lock.drawUnlockPasswordAgain' }
const TOO_SHORT: Verdict = { status: 'wrong', msg: 'lock.passwordMustMoreThan4' }
const DIFFERENT: Verdict = { status: 'wrong', msg: 'lock.drawPasswordNotMatch' }

/** She draws her new pattern twice. After a save that failed, drawing it once more tries again. */
export function SetPassword({ navigation, route }: ScreenProps<'SetPassword'>) {
  const { t } = useTrans()
  const [{ status, msg }, setVerdict] = useState(FIRST)
  const first = useRef<string>(undefined)
  const isConfirmed = useRef(false)
  const showFailure = useFailureNotice()

  const leave = () => navigation.isFocused() && navigation.goBack()
  const [successDialog, tellSuccess] = useInfoDlg({ onHidden: leave })

  function save(pattern: string) {
    isConfirmed.current = true
    setVerdict({ ...AGAIN, status: 'right' })
    route.params.onDone(pattern).then(
      () => tellSuccess(t('lock.setSuccess'), t('lock.passwordSetSuccessDesc'), leave),
      (error: unknown) => {
        isConfirmed.current = false
        showFailure(error)
      },
    )
  }

  function onEnd(pattern: string) {
    if (isConfirmed.current) return
    if (first.current) return pattern === first.current ? save(pattern) : setVerdict(DIFFERENT)
    if (pattern.length < FEWEST_DOTS) return setVerdict(TOO_SHORT)
    first.current = pattern
    setVerdict(AGAIN)
  }

  return (
    <>
      <PasswordBoard status={status} msg={t(msg)} onEnd={onEnd} />
      {successDialog}
    </>
  )
}
