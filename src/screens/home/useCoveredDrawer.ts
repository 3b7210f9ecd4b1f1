import { useNavigation } from '@react-navigation/native'
import { type RefObject, useEffect } from 'react'

import type { Navigation } from '@/framework/navigation/pages'
import type { DrawerMenuHandle } from '@/framework/ui/drawer/DrawerMenu'

/** A side drawer lies over all screens. So it closes while another screen covers its host, and opens again after. */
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
