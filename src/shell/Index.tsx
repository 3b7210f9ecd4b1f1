import { useEffect } from 'react'

import type { ScreenProps } from '@/framework/navigation/pages'
import { useService } from '@/framework/store/hooks'
import { MyTabNavigator } from '@/framework/ui/tab-bar/MyTabNavigator'
import type { TabEntry } from '@/framework/ui/tab-bar/TabEntry'
import { getColor } from '@/resources/colors'

/** The main tabs, at the bottom of the stack for as long as the application runs. */
export function Index({ route }: ScreenProps<'Index'>) {
  const server = useService('ServerService')

  useEffect(() => void server.saveUserAction('AppIndexLoaded'), [server])

  const tabs: TabEntry[] = []

  return <MyTabNavigator tabs={tabs} initKey="Home" tabBGColor={getColor('Pink-10')} route={route} />
}
