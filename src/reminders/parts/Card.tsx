import type { ComponentProps } from 'react'
import { StyleSheet } from 'react-native'

import { GroupMenu } from '@/framework/ui/group-menu/GroupMenu'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'

/** A card of rows, with the margins that all reminder screens share. */
export function Card(props: Omit<ComponentProps<typeof GroupMenu>, 'style'>) {
  return <GroupMenu {...props} style={styles.card} />
}

const styles = StyleSheet.create({
  card: { marginTop: 12, marginHorizontal: LayoutConstants.boxMargin, paddingHorizontal: 20 },
})
