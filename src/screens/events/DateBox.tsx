import { StyleSheet, View } from 'react-native'

import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'

/** Tells at the top of a page which day she is writing about. */
export function DateBox({ day }: { day: number }) {
  return (
    <View style={styles.box}>
      <VeltoText style={getFont('Font-14B-Black20')}>{DateTimeUtil.getFormatDate(day)}</VeltoText>
    </View>
  )
}

const styles = StyleSheet.create({
  box: {
    ...BaseStyles.baseBoxWhite,
    ...BaseStyles.flexRowCenter,
    alignSelf: 'center',
    minWidth: 130,
    height: 32,
    marginVertical: 10,
  },
})
