import { StyleSheet, View } from 'react-native'

import { VeltoText } from '@/framework/ui/text/VeltoText'

import { pageStyles } from './pageStyles'

export function SectionTitle({ title }: { title: string }) {
  return (
    <View style={[pageStyles.titleLine, styles.titleLine]}>
      <VeltoText role="heading" style={pageStyles.title}>
        {title}
      </VeltoText>
    </View>
  )
}

const styles = StyleSheet.create({
  titleLine: { marginTop: 22 },
})
