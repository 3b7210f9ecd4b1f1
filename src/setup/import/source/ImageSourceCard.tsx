import { StyleSheet } from 'react-native'

import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import type { PhotoSource } from '@/platform/photos/types'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { getCommIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

export function ImageSourceCard({ source, onPress }: { source: PhotoSource; onPress: (source: PhotoSource) => void }) {
  const { t } = useTrans()
  return (
    <Touchable style={styles.card} onPress={() => onPress(source)}>
      <MyImage source={getCommIcon(`${source}-pink`)} style={styles.icon} />
      <VeltoText style={getFont('Font-14B-Black20')}>{t(`ai.${source}`)}</VeltoText>
    </Touchable>
  )
}

const styles = StyleSheet.create({
  card: { ...BaseStyles.baseBoxWhite, ...BaseStyles.flexColumnCenter, flex: 1, gap: 10, paddingVertical: 24 },
  icon: { width: 48, height: 48 },
})
