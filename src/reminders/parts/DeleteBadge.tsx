import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native'

import { MyImage } from '@/framework/ui/image/MyImage'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

interface DeleteBadgeProps {
  /** What it deletes, for screen readers. */
  subject: string
  onPress: () => void
  style: StyleProp<ViewStyle>
}

export function DeleteBadge({ subject, onPress, style }: DeleteBadgeProps) {
  const { t } = useTrans()
  return (
    <Touchable label={`${t('a11y.delete')} ${subject}`} hitSlop={10} onPress={onPress} style={style}>
      <MyImage source={getBaseIcon('fill', 'delete-red-circular-white-border')} style={styles.icon} />
    </Touchable>
  )
}

const styles = StyleSheet.create({
  icon: { width: 20, height: 20 },
})
