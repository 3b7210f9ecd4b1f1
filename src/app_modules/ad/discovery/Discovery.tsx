/*
 * Lists the applications in titled groups, with a bar of labels above the list when there is more
 * than one group. The store's ranking is turned into groups with computed heights and offsets, and
 * useGroupScroll links these to the scroll view in both directions.
 */
import { useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { useRead } from '@/framework/store/hooks'
import { HeaderBar } from '@/framework/ui/header/HeaderBar'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { useTrans as useAppTrans } from '@/texts/AppI18n'

import { useTrans } from '../AdI18n'
import { AppCard } from './AppCard'
import { GroupLabels } from './GroupLabels'
import { ABOVE_GROUP, type DiscoveryGroup, getEndSpace, getGroups, TITLE_HEIGHT } from './groups'
import { useGroupScroll } from './useGroupScroll'

/** The Discovery tab: the maker's applications, in groups. */
export function Discovery() {
  const title = useAppTrans().t('home.discoveryTitle')
  const groups = useRead((app) => getGroups(app.AdService.getVeltoApps('appHome').map(({ appKey }) => appKey)))
  const { list, tabIdx, onSelectLabel, onScroll } = useGroupScroll(groups)
  // It is 0 until the first layout, when only the minimum end space applies. In a list 700 high, a
  // last group with one card (20 + 22 + 120 + 10 = 172) then asks for 528 below it, so that it can
  // reach the top.
  const [listHeight, setListHeight] = useState(0)

  return (
    <View style={BaseStyles.basePage}>
      <HeaderBar title={title} />
      {groups.length > 1 && <GroupLabels groups={groups} index={tabIdx} onSelect={onSelectLabel} />}
      <ScrollView
        ref={list}
        showsVerticalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={onScroll}
        onLayout={({ nativeEvent }) => setListHeight(nativeEvent.layout.height)}
        contentContainerStyle={{ paddingBottom: getEndSpace(groups, listHeight) }}
      >
        {groups.map((group) => (
          <Group key={group.titleKey} {...group} />
        ))}
      </ScrollView>
    </View>
  )
}

/**
 * The height is imposed, not measured, so that the drawn group agrees with the computed offsets:
 * two cards give 20 + 22 + 240 + 10 = 292, where the next group begins. The title ignores the
 * system's font scale for the same reason.
 */
function Group({ titleKey, appKeys, height }: DiscoveryGroup) {
  const { t } = useTrans()
  return (
    <View style={[styles.group, { height }]}>
      <VeltoText role="heading" allowFontScaling={false} style={styles.title}>
        {t(titleKey)}
      </VeltoText>
      {appKeys.map((appKey) => (
        <AppCard key={appKey} appKey={appKey} />
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  group: { paddingTop: ABOVE_GROUP, paddingHorizontal: LayoutConstants.boxMargin },
  title: { ...getFont('Font-16B-Black20'), lineHeight: TITLE_HEIGHT, marginLeft: 4, textAlign: 'left' },
})
