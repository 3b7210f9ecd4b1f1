/*
 * Lays out groups of setting rows as titled cards on one scrolling page. The header is drawn at
 * once, while `Gradually` adds the groups from the top, one at a time. Each group becomes an
 * optional heading and a `GroupMenu`, which gets only the rows that are offered, so that its first
 * visible row is the one without a line above.
 */
import { Fragment, type ReactNode } from 'react'
import { ScrollView, StyleSheet } from 'react-native'

import { ScrollPriority } from '@/platform/scroll-priority'
import { BaseStyles } from '@/resources/BaseStyles'
import { getBaseFont } from '@/resources/fonts'

import { Gradually } from '../gradual/Gradually'
import { LayoutConstants } from '../layout/LayoutConstants'
import { VeltoText } from '../text/VeltoText'
import { GroupMenu } from './GroupMenu'
import type { GroupMenuItem } from './MenuItem'

/**
 * A group whose rows are all `false` still draws its title and card; leave out the whole group to
 * hide it.
 */
export interface MenuGroup {
  /**
   * The React key of the group, so it must be unique within `groups`.
   */
  key: string
  /** A group without a title looks like a part of the group before. */
  title?: string
  /** `false` stands for a row that is not offered. */
  items: readonly (GroupMenuItem | false)[]
  /** In the card, below the rows. */
  footer?: ReactNode
}

/** A scrolling page of setting cards. */
export function GroupMenuList({ groups, header }: { groups: readonly MenuGroup[]; header?: ReactNode }) {
  return (
    <ScrollPriority>
      <ScrollView style={BaseStyles.basePage} contentContainerStyle={styles.content}>
        {header}
        <Gradually>
          {groups.map(({ key, title, items, footer }) => (
            <Fragment key={key}>
              {title ? (
                <VeltoText role="heading" style={styles.title}>
                  {title}
                </VeltoText>
              ) : null}
              <GroupMenu items={items.filter((item) => item !== false)} footerComponent={footer} style={styles.card} />
            </Fragment>
          ))}
        </Gradually>
      </ScrollView>
    </ScrollPriority>
  )
}

const { boxMargin } = LayoutConstants

/**
 * `card` overrides the margin and padding that `GroupMenu` sets itself: 12 instead of 20 above, 20
 * instead of 25 at the sides.
 */
const styles = StyleSheet.create({
  content: { paddingBottom: 50 },
  title: { ...getBaseFont('Font-14B-Black20'), marginTop: 22, marginHorizontal: boxMargin + 6, textAlign: 'left' },
  card: { marginTop: 12, marginHorizontal: boxMargin, paddingHorizontal: 20 },
})
