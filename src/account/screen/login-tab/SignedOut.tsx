import { useEffect, useEffectEvent, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { SHAKE_MS } from '@/framework/ui/shake/Shaking'
import { useTrans } from '@/texts/AppI18n'

import { AgreementLine } from '../../legal/AgreementLine'
import { SignInButtons } from '../../sign-in/SignInButtons'
import type { SignInItem } from '../../sign-in/signInItems'
import { pageStyles } from '../pageStyles'

const TIP_DELAY_MS = SHAKE_MS + 200

interface SignedOutProps {
  items: readonly SignInItem[]
  /** Called only once she has agreed. */
  onSignIn: (item: SignInItem) => void
}

export function SignedOut({ items, onSignIn }: SignedOutProps) {
  const { t } = useTrans()
  const [accepted, setAccepted] = useState(false)
  const [refusals, setRefusals] = useState(0)
  const [notice, tell] = useInfoDlg()

  const explain = useEffectEvent(() => {
    if (!accepted) tell(t('login.loginTip'), t('login.agreePolicyTip'))
  })
  useEffect(() => {
    if (refusals === 0) return undefined
    const timer = setTimeout(() => explain(), TIP_DELAY_MS)
    return () => clearTimeout(timer)
  }, [refusals])

  return (
    <>
      <View style={[pageStyles.card, styles.card]}>
        <SignInButtons
          withTip
          items={items}
          getLabel={({ name }) => t('login.loginBy', { name })}
          onPress={(item) => (accepted ? onSignIn(item) : setRefusals(refusals + 1))}
        />
      </View>
      <AgreementLine
        accepted={accepted}
        refusals={refusals}
        onAccept={() => setAccepted(!accepted)}
        style={styles.agreement}
      />
      {notice}
    </>
  )
}

const styles = StyleSheet.create({
  card: { paddingVertical: 28 },
  agreement: { justifyContent: 'center', marginHorizontal: 6 },
})
