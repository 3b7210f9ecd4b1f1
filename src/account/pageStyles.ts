import { StyleSheet } from 'react-native'

import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'

/** What the account's pages share: white cards under headings, as in the settings. */
export const pageStyles = StyleSheet.create({
  content: { paddingHorizontal: LayoutConstants.boxMargin, paddingBottom: 50 },
  heading: {
    ...getFont('Font-14B-Black20'),
    paddingTop: 22,
    paddingBottom: 12,
    paddingHorizontal: 6,
    textAlign: 'left',
  },
  card: { ...BaseStyles.baseBoxWhite, marginTop: 0, paddingHorizontal: 20 },
})
