/*
 * Builds the list of main tabs, gives each its badge, leaves out the one that a setting hides and
 * passes the rest to the tab navigator. It also shows the import tip when the route was opened
 * with that parameter, and clears the parameter afterwards.
 */
import { useEffect, useState } from 'react'

import { Me } from '@/account'
import { Discovery } from '@/app_modules/ad'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useRead, useService, useSetting } from '@/framework/store/hooks'
import { MyTabNavigator } from '@/framework/ui/tab-bar/MyTabNavigator'
import type { TabEntry, TabScreenProps } from '@/framework/ui/tab-bar/TabEntry'
import { getColor } from '@/resources/colors'
import { getTabIcon } from '@/resources/pictures/IconRegistry'
import { HomeIndex } from '@/screens/home'
import { StatsIndex } from '@/screens/stats'
import { ImportTip } from '@/setup'
import { useTrans } from '@/texts/AppI18n'

/** The main tabs, at the bottom of the stack for as long as the application runs. */
export function Index({ navigation, route }: ScreenProps<'Index'>) {
  const { t } = useTrans()
  const server = useService('ServerService')

  // `void` keeps the result of the call from React, which would take a returned value for the
  // cleanup function of the effect.
  useEffect(() => void server.saveUserAction('AppIndexLoaded'), [server])

  // Keeps the parameter as it was at the first render. The effect below sets it to false, and
  // reading it directly would take the tip away again at once.
  const [offersImport] = useState(route.params?.showImageImportTip)
  useEffect(() => {
    if (offersImport) navigation.setParams({ showImageImportTip: false })
  }, [navigation, offersImport])

  const tabs: TabEntry[] = [
    {
      key: 'Home',
      title: t('app.homeTab'),
      icon: getTabIcon('home-unselected'),
      iconSelected: getTabIcon('home-selected'),
      component: HomeIndex,
      preload: true,
    },
    {
      key: 'Stats',
      title: t('home.statTitle'),
      icon: getTabIcon('stat-unselected'),
      iconSelected: getTabIcon('stat-selected'),
      component: StatsTab,
    },
    {
      key: 'Discovery',
      title: t('home.discoveryTitle'),
      icon: getTabIcon('search-unselected'),
      iconSelected: getTabIcon('search-selected'),
      component: DiscoveryTab,
    },
    {
      key: 'Me',
      title: t('home.me'),
      icon: getTabIcon('me-unselected'),
      iconSelected: getTabIcon('me-selected'),
      component: MeTab,
    },
  ]
  const hidesDiscovery = useSetting('hideDiscoveryTab')
  // Dots and tabs are matched by index, so both must come from the full list, and the hidden tab
  // may be filtered out only afterwards. With Discovery removed first, Me would move from index 3
  // to 2 and get the dot of Discovery.
  const dots = useRead((app) => tabs.map(({ key }) => app.BadgeService.shouldShowTabBadge(key)))
  const shown = tabs
    .map((tab, index) => ({ ...tab, showBadge: dots[index] }))
    .filter(({ key }) => !(hidesDiscovery && key === 'Discovery'))

  return (
    <>
      <MyTabNavigator tabs={shown} initKey="Home" tabBGColor={getColor('Pink-10')} />
      {offersImport && <ImportTip />}
    </>
  )
}

/** The list names these small components, because naming a tab itself would run all its modules at the start. */
const StatsTab = () => <StatsIndex />
const DiscoveryTab = () => <Discovery />
const MeTab = (props: TabScreenProps) => <Me {...props} />
