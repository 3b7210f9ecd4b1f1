import { StyleSheet, View } from 'react-native'

import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

/** The two ways to another member. */
export function AddMenu({ onAdd, onJoin }: { onAdd: () => void; onJoin: () => void }) {
  const { t } = useTrans()
  return (
    <View style={styles.box}>
      <Touchable onPress={onAdd} style={styles.entry}>
        <MyImage source={getBaseIcon('lineal-color', 'member-red')} style={styles.icon} />
        <VeltoText style={getFont('Font-13B-Black20')}>{t('setting.addRecordObject')}</VeltoText>
      </Touchable>
      <Touchable onPress={onJoin} style={[styles.entry, styles.ruled]}>
        <MyImage source={getBaseIcon('lineal-color', 'member-blue')} style={styles.icon} />
        <VeltoText style={getFont('Font-13B-Black20')}>{t('setting.enterInviteCode')}</VeltoText>
      </Touchable>
    </View>
  )
}

const styles = StyleSheet.create({
  box: { ...BaseStyles.baseBoxWhite, ...BaseStyles.floatingBox, paddingHorizontal: 18, borderRadius: 15 },
  entry: { ...BaseStyles.flexRowLeft, minHeight: 52, gap: 12 },
  ruled: { borderTopWidth: 1, borderTopColor: getColor('Gray-15') },
  icon: { width: 20, height: 20 },
})
