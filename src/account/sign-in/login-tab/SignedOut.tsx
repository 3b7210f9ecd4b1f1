import { StyleSheet, View } from 'react-native'

import { useTrans } from '@/texts/AppI18n'

import { pageStyles } from '../../pageStyles'
import { SignInButtons } from '../SignInButtons'
import type { SignInItem } from '../signInItems'
import { useAgreement } from '../useAgreement'

interface SignedOutProps {
  items: readonly SignInItem[]
  /** Called only once she has agreed. */
  onSignIn: (item: SignInItem) => void
}

export function SignedOut({ items, onSignIn }: SignedOutProps) {
  const { t } = useTrans()
  const [agreement, whenAgreed] = useAgreement(t('login.loginTip'), styles.agreement)
  return (
    <>
      <View style={[pageStyles.card, styles.card]}>
        <SignInButtons
          withTip
          items={items}
          getLabel={({ name }) => t('login.loginBy', { name })}
          onPress={(item) => whenAgreed(() => onSignIn(item))}
        />
      </View>
      {agreement}
    </>
  )
}

const styles = StyleSheet.create({
  card: { paddingVertical: 28 },
  agreement: { justifyContent: 'center', marginHorizontal: 6 },
})
