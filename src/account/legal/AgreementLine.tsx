import { useNavigation } from '@react-navigation/native'
import { StyleSheet } from 'react-native'

import type { Navigation } from '@/framework/navigation/pages'
import { TickLine, type TickLineProps } from '@/framework/ui/dialogs/TickLine'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { RoundTick } from '@/framework/ui/tick/RoundTick'
import { Trans } from '@/texts/AppI18n'

import { PrivacyPageKey } from './legalPages'

/** What she ticks before she signs in, with links to the pages that it names. */
export function AgreementLine(props: Omit<TickLineProps, 'mark' | 'children'>) {
  const navigation = useNavigation<Navigation>()
  const link = (pageKey: PrivacyPageKey) => (
    <VeltoText role="link" onPress={() => navigation.navigate('PrivacyPolicy', { pageKey })} style={styles.link} />
  )
  return (
    <TickLine {...props} mark={<RoundTick ticked={props.accepted} size={18} />}>
      <Trans i18nKey="login.loginAgreement">
        I agree to {link(PrivacyPageKey.ServiceContract)}, {link(PrivacyPageKey.PrivacyPolicy)} and
        {link(PrivacyPageKey.ChildrenPolicy)}
      </Trans>
    </TickLine>
  )
}

const styles = StyleSheet.create({
  link: { color: '#E56666' },
})
