import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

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
  onTabChange?: (key: string) => void
  /** Of the hosting screen. New parameters with a `widget` bring the first tab to the front. */
  route?: { params?: object }
  /** The colour of the circle behind the selected icon. */
  tabBGColor?: string
}

/** The main tabs. A tab is built at its first selection and then stays; another number of tabs starts afresh. */
export function MyTabNavigator(props: MyTabNavigatorProps) {
  return <Tabs key={props.tabs.length} {...props} />
}

function Tabs({ tabs, initKey = 'Home', onTabChange, route, tabBGColor }: MyTabNavigatorProps) {
  const tabBarBottom = useSafeAreaInsets().bottom
  const [{ chosenKey, visited, counter }, setState] = useState({ chosenKey: initKey, visited: [initKey], counter: 1 })
  const selectedKey = (tabs.find(({ key }) => key === chosenKey) ?? tabs[0])?.key

  function select(key: string) {
    if (key === selectedKey) return
    setState({ chosenKey: key, visited: [...new Set([...visited, selectedKey ?? key, key])], counter: counter + 1 })
    onTabChange?.(key)
  }

  useWidgetLink(route?.params, () => tabs[0] && select(tabs[0].key))

  return (
    <View style={styles.navigator}>
      {tabs.map(({ key, preload, component: Screen }) => {
        const selected = key === selectedKey
        if (!selected && !preload && !visited.includes(key)) return null
        return (
          <View key={key} style={[StyleSheet.absoluteFill, !selected && dormant]} {...focus.inertProps(!selected)}>
            <BackKeyLevelContext value={selected ? BackKeyLevel.Screen : null}>
              <Screen
                selected={selected}
                tabChangeCounter={counter}
                tabBarHeight={TAB_BAR_HEIGHT}
                tabBarBottom={tabBarBottom}
              />
            </BackKeyLevelContext>
          </View>
        )
      })}
      <TabBar tabs={tabs} selectedKey={selectedKey} circleColor={tabBGColor} onSelect={select} />
    </View>
  )
}

function useWidgetLink(params: object | undefined, onLink: () => void) {
  const seen = useRef(params)
  const follow = useEffectEvent(onLink)
  useEffect(() => {
    if (params !== seen.current && params && 'widget' in params && params.widget) follow()
    seen.current = params
  }, [params])
}

const styles = StyleSheet.create({
  navigator: { ...clipped, flex: 1, backgroundColor: getBaseColor('White') },
})
