import { StyleSheet, View } from 'react-native'

import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

interface SectionTitleProps {
  title: string
  isDeleting?: boolean
  /** Adds the text that switches the section's delete mode. */
  onToggleDelete?: () => void
}

export function SectionTitle({ title, isDeleting = false, onToggleDelete }: SectionTitleProps) {
  const { t } = useTrans()
  return (
    <View style={styles.row}>
      <VeltoText role="heading" style={styles.title}>
        {title}
      </VeltoText>
      {onToggleDelete && (
        <Touchable
          role="switch"
          label={`${t('notify.deleteText')}: ${title}`}
          checked={isDeleting}
          hitSlop={14}
          onPress={onToggleDelete}
        >
          <VeltoText style={isDeleting ? styles.deleting : styles.delete}>{t('notify.deleteText')}</VeltoText>
        </Touchable>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  row: { ...BaseStyles.flexRowAdjust, marginTop: 22, paddingHorizontal: LayoutConstants.boxMargin + 6 },
  title: getFont('Font-14B-Black20'),
  delete: getFont('Font-13N-Gray55'),
  deleting: getFont('Font-13B-Red50'),
})
