/*
 * Runs a tab navigator whose list of tabs can change while it is shown. A button adds or removes
 * the third tab, and every tab uses the same screen component with a counter, which makes it
 * visible whether a screen kept its state.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { MyTabNavigator } from '@/framework/ui/tab-bar/MyTabNavigator'
import type { TabEntry } from '@/framework/ui/tab-bar/TabEntry'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getTabIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { DemoButton, Shelf, Specimen } from '../Specimen'

export function TabsSection() {
  const { t } = useTrans()
  const [hasDiscovery, setHasDiscovery] = useState(true)
  // Derives both icons from one picture name: `home` gives `home-unselected` and `home-selected`.
  const tab = (key: string, title: string, picture: 'home' | 'stat' | 'search' | 'me'): TabEntry => ({
    key,
    title,
    icon: getTabIcon(`${picture}-unselected`),
    iconSelected: getTabIcon(`${picture}-selected`),
    component: Screen,
  })
  // Without the discovery tab, "Me" moves from index 3 to index 2, so a tab is better identified
  // by its key than by its position.
  const tabs = [
    { ...tab('Home', t('app.homeTab'), 'home'), preload: true },
    tab('Stats', t('home.statTitle'), 'stat'),
    ...(hasDiscovery ? [tab('Discovery', t('home.discoveryTitle'), 'search')] : []),
    { ...tab('Me', t('home.me'), 'me'), showBadge: true },
  ]
  return (
    <>
      <View style={styles.options}>
        <DemoButton title={hasDiscovery ? 'Three tabs' : 'Four tabs'} onPress={() => setHasDiscovery(!hasDiscovery)} />
      </View>
      <MyTabNavigator tabs={tabs} tabBGColor={getColor('Pink-10')} />
    </>
  )
}

/**
 * Declared at module level so that its identity is stable. Defined inside `TabsSection`, it would
 * be a new component type on each render, and React would remount it and reset the count.
 */
function Screen() {
  const [taps, setTaps] = useState(0)
  return (
    <View style={BaseStyles.basePage}>
      <Shelf>
        <Specimen title="Each tab keeps its own count" row>
          <DemoButton title={`Taps: ${taps}`} onPress={() => setTaps(taps + 1)} />
        </Specimen>
      </Shelf>
    </View>
  )
}

const styles = StyleSheet.create({
  options: { ...BaseStyles.flexRow, paddingTop: 20, paddingHorizontal: 20 },
})
