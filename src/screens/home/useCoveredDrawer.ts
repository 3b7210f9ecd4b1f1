import { useNavigation } from '@react-navigation/native'
import { type RefObject, useEffect } from 'react'

import type { Navigation } from '@/framework/navigation/pages'
import type { DrawerMenuHandle } from '@/framework/ui/drawer/DrawerMenu'

/** A side drawer lies over all screens, so it leaves while another covers its host, and returns with the host. */
export function useCoveredDrawer(drawer: RefObject<DrawerMenuHandle | null>): void {
  const navigation = useNavigation<Navigation>()
  useEffect(() => {
    let wasOpen = false
    const listeners = [
      navigation.addListener('blur', () => {
        wasOpen = drawer.current?.isVisible() ?? false
        drawer.current?.hide()
      }),
      navigation.addListener('focus', () => {
        if (wasOpen) drawer.current?.show()
        wasOpen = false
      }),
    ]
    return () => listeners.forEach((remove) => remove())
  }, [navigation, drawer])
}
