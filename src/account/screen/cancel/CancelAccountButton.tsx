import { StyleSheet } from 'react-native'

import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

export function CancelAccountButton({ onPress }: { onPress: () => void }) {
  const { t } = useTrans()
  return (
    <Touchable onPress={onPress} style={styles.button}>
      <VeltoText numberOfLines={2} allowFontScaling={false} style={styles.label}>
        {t('login.cancelAccount')}
      </VeltoText>
    </Touchable>
  )
}

const styles = StyleSheet.create({
  button: { flexShrink: 1, height: '100%', justifyContent: 'center', paddingLeft: 8, paddingRight: 14 },
  label: { ...getFont('Font-12N-Gray55'), textAlign: 'right' },
})
