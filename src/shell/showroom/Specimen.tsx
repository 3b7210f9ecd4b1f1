import type { ReactNode } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'

/** The scrolling body of a section. */
export function Shelf({ children }: { children: ReactNode }) {
  return (
    <ScrollView tabIndex={0} contentContainerStyle={styles.shelf}>
      {children}
    </ScrollView>
  )
}

/** One control, or one state of it, under a heading. With `row` its children stand side by side. */
export function Specimen({ title, row, children }: { title: string; row?: boolean; children: ReactNode }) {
  return (
    <View style={styles.specimen}>
      <VeltoText role="heading" style={styles.title}>
        {title}
      </VeltoText>
      <View style={row && styles.row}>{children}</View>
    </View>
  )
}

export function DemoButton({ title, onPress }: { title: string; onPress: () => void }) {
  return (
    <Touchable style={styles.button} onPress={onPress}>
      <VeltoText style={getFont('Font-12B-Black20')}>{title}</VeltoText>
    </Touchable>
  )
}

/** What the controls of a section have reported; journeys read it by its role, "status". */
export function Report({ children }: { children: ReactNode }) {
  return (
    <VeltoText role="status" style={styles.report}>
      {children}
    </VeltoText>
  )
}

const styles = StyleSheet.create({
  shelf: { padding: 20, gap: 24 },
  specimen: { gap: 10 },
  title: { ...getFont('Font-12B-Black10'), textAlign: 'left' },
  row: { ...BaseStyles.flexRowLeft, flexWrap: 'wrap', gap: 12 },
  button: { ...BaseStyles.baseBoxWhite, ...BaseStyles.flexRowCenter, minHeight: 38, paddingHorizontal: 16 },
  report: { ...getFont('Font-12N-Black10'), minHeight: 17, margin: 8 },
})
