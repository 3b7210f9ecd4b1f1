import { type ReactElement, useEffect, useEffectEvent, useState } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'

import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { SHAKE_MS } from '@/framework/ui/shake/Shaking'
import { useTrans } from '@/texts/AppI18n'

import { AgreementLine } from '../legal/AgreementLine'

const TIP_DELAY_MS = SHAKE_MS + 200

/** The line that she ticks before a sign-in. Until she has, `whenAgreed` shakes it and then says why. */
export function useAgreement(
  tipTitle: string,
  style?: StyleProp<ViewStyle>,
): [line: ReactElement, whenAgreed: (action: () => void) => void] {
  const { t } = useTrans()
  const [accepted, setAccepted] = useState(false)
  const [refusals, setRefusals] = useState(0)
  const [notice, tell] = useInfoDlg()

  const explain = useEffectEvent(() => {
    if (!accepted) tell(tipTitle, t('login.agreePolicyTip'))
  })
  useEffect(() => {
    if (refusals === 0) return undefined
    const timer = setTimeout(() => explain(), TIP_DELAY_MS)
    return () => clearTimeout(timer)
  }, [refusals])

  const line = (
    <>
      <AgreementLine accepted={accepted} refusals={refusals} onAccept={() => setAccepted(!accepted)} style={style} />
      {notice}
    </>
  )
  return [line, (action) => (accepted ? action() : setRefusals(refusals + 1))]
}
