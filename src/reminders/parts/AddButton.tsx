import { StyleSheet } from 'react-native'

import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'

interface AddButtonProps {
  title: string
  /** There are rows above it. */
  ruled: boolean
  onPress: () => void
}

/** The last row of a card. */
export function AddButton({ title, ruled, onPress }: AddButtonProps) {
  return (
    <Touchable onPress={onPress} style={[styles.button, ruled && styles.ruled]}>
      <MyImage source={getBaseIcon('lineal-black', 'circle-add')} style={styles.icon} />
      <VeltoText style={styles.title}>{title}</VeltoText>
    </Touchable>
  )
}

const styles = StyleSheet.create({
  button: { ...BaseStyles.flexRowCenter, minHeight: 60, gap: 8 },
  ruled: { borderTopWidth: 1, borderTopColor: getColor('Gray-15') },
  icon: { width: 20, height: 20 },
  title: getFont('Font-13B-Black20'),
})
