import { StyleSheet, View } from 'react-native'

import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getIcon } from '@/resources/pictures/FrameworkIcons'
import { getBaseIcon, type IconKey } from '@/resources/pictures/IconRegistry'

interface ContactRowProps {
  icon: IconKey<'third-part'>
  title: string
  /** The address or account name. Without `action` she has to search for it herself, so it stands out. */
  name: string
  action?: () => void
}

export function ContactRow({ icon, title, name, action }: ContactRowProps) {
  const content = (
    <>
      <MyImage source={getBaseIcon('third-part', icon)} style={styles.icon} />
      <View style={styles.words}>
        <VeltoText style={action ? styles.emphasised : styles.plain}>{title}</VeltoText>
        {/* An address has no place for a line break. */}
        <VeltoText maxFontSizeMultiplier={1.1} style={action ? styles.plain : styles.emphasised}>
          {name}
        </VeltoText>
      </View>
    </>
  )
  if (!action) return <View style={styles.row}>{content}</View>
  return (
    <Touchable onPress={action} style={styles.row}>
      {content}
      <MyImage source={getIcon('button-triangle-arrow-right')} style={styles.arrow} />
    </Touchable>
  )
}

const styles = StyleSheet.create({
  row: { ...BaseStyles.flexRowLeft, minHeight: 80, gap: 10, borderTopWidth: 1, borderColor: getColor('Gray-15') },
  icon: { width: 40, height: 40 },
  words: { flex: 1, gap: 2 },
  emphasised: { ...getFont('Font-12B-Black20'), textAlign: 'left' },
  plain: { ...getFont('Font-12N-Gray50'), textAlign: 'left' },
  arrow: { width: 7, height: 14 },
})
