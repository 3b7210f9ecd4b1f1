/*
 * Gives an item its outer shape: a title line with optional actions, and below it a white card
 * around the children. Its paddings are worked out from `ItemSize`, so that an item is as long as
 * `getItemLength` says.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { VeltoText } from '@/framework/ui/text/VeltoText'
import { shrinkToFit } from '@/platform/fonts/shrinkToFit'
import { BaseStyles } from '@/resources/BaseStyles'

import { pageStyles } from '../pageStyles'
import { GRID_PADDING } from '../ValueGrid'
import { ItemSize } from './itemLayout'

interface ItemFrameProps {
  name: string
  /** At the right end of the title line. */
  actions?: ReactNode
  children: ReactNode
}

export function ItemFrame({ name, actions, children }: ItemFrameProps) {
  return (
    <View role="group" aria-label={name} style={styles.item}>
      <View style={[pageStyles.titleLine, styles.titleLine]}>
        <VeltoText key={name} role="heading" {...shrinkToFit(0.5)} style={pageStyles.title}>
          {name}
        </VeltoText>
        {actions}
      </View>
      <View style={styles.card}>
        <View style={styles.content}>{children}</View>
      </View>
    </View>
  )
}

/**
 * The border takes up room inside the card, so it is subtracted from the paddings below.
 */
const BORDER = BaseStyles.baseBoxWhite.borderWidth
const TITLE_HEIGHT = 35

/**
 * Title line, border and top padding add up to `ItemSize.head`: with a border of 1 that is 35 + 1
 * + 14 = 50. At the bottom, 9 + 1 make the foot of 10.
 */
const styles = StyleSheet.create({
  item: { paddingBottom: ItemSize.gap },
  titleLine: { height: TITLE_HEIGHT },
  card: {
    ...BaseStyles.baseBoxWhite,
    paddingTop: ItemSize.head - TITLE_HEIGHT - BORDER,
    paddingBottom: ItemSize.foot - BORDER,
    paddingHorizontal: GRID_PADDING,
  },
  content: { minHeight: ItemSize.minContent, justifyContent: 'center' },
})
