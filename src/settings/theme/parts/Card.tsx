import type { ComponentProps } from 'react'
import { ScrollView, StyleSheet, View, type ViewProps } from 'react-native'

import { Gradually } from '@/framework/ui/gradual/Gradually'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { ScrollPriority } from '@/platform/scroll-priority'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'

export const CARD_GAP = LayoutConstants.boxSpace

export function CardList({ contentContainerStyle, children, ...props }: ComponentProps<typeof ScrollView>) {
  return (
    <ScrollPriority>
      <ScrollView
        showsVerticalScrollIndicator={false}
        contentContainerStyle={[styles.list, contentContainerStyle]}
        {...props}
      >
        <Gradually>{children}</Gradually>
      </ScrollView>
    </ScrollPriority>
  )
}

export function Card({ style, ...props }: ViewProps) {
  return <View style={[styles.card, style]} {...props} />
}

export function CardTitle({ children }: { children: string }) {
  return <VeltoText style={styles.title}>{children}</VeltoText>
}

const styles = StyleSheet.create({
  list: { gap: CARD_GAP, paddingVertical: CARD_GAP, paddingHorizontal: LayoutConstants.boxMargin },
  card: { ...BaseStyles.baseBoxWhite, padding: 16 },
  title: { ...getFont('Font-14B-Black20'), flexGrow: 1, flexShrink: 1, textAlign: 'left' },
})
