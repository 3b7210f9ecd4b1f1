import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { focus } from '@/platform/focus'
import { clipped, dormant } from '@/platform/visibility'
import { getBaseColor } from '@/resources/colors'

import { BackKeyLevel } from '../overlay/BackKeyStack'
import { BackKeyLevelContext } from '../overlay/useBackKey'
import { TAB_BAR_HEIGHT, TabBar } from './TabBar'
import type { TabEntry } from './TabEntry'

interface MyTabNavigatorProps {
  tabs: readonly TabEntry[]
  initKey?: string
  /** The colour of the circle behind the selected icon. */
  tabBGColor?: string
}

/** The main tabs. A tab is built at its first selection and then stays. Another number of tabs starts all anew. */
export function MyTabNavigator(props: MyTabNavigatorProps) {
  return <Tabs key={props.tabs.length} {...props} />
}

function Tabs({ tabs, initKey = 'Home', tabBGColor }: MyTabNavigatorProps) {
  const [{ chosenKey, visited }, setState] = useState({ chosenKey: initKey, visited: [initKey] })
  const selectedKey = (tabs.find(({ key }) => key === chosenKey) ?? tabs[0])?.key

  function select(key: string) {
    if (key === selectedKey) return
    setState({ chosenKey: key, visited: [...new Set([...visited, selectedKey ?? key, key])] })
  }

  return (
    <View style={styles.navigator}>
      {tabs.map(({ key, preload, component: Screen }) => {
        const selected = key === selectedKey
        if (!selected && !preload && !visited.includes(key)) return null
        return (
          <View key={key} style={[StyleSheet.absoluteFill, !selected && dormant]} {...focus.inertProps(!selected)}>
            <BackKeyLevelContext value={selected ? BackKeyLevel.Screen : null}>
              <Screen selected={selected} tabBarHeight={TAB_BAR_HEIGHT} />
            </BackKeyLevelContext>
          </View>
        )
      })}
      <TabBar tabs={tabs} selectedKey={selectedKey} circleColor={tabBGColor} onSelect={select} />
    </View>
  )
}

const styles = StyleSheet.create({
  navigator: { ...clipped, flex: 1, backgroundColor: getBaseColor('White') },
})
