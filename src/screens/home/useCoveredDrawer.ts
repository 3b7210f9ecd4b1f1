import { useNavigation } from '@react-navigation/native'
import { type RefObject, useEffect } from 'react'

import type { Navigation } from '@/framework/navigation/pages'
import type { DrawerMenuHandle } from '@/framework/ui/drawer/DrawerMenu'

/**
 * A side drawer lies over all screens. So it closes while another screen covers its host, and opens again after. It
 * moves one frame after the screens, which need the whole of the first.
 */
export function useCoveredDrawer(drawer: RefObject<DrawerMenuHandle | null>): void {
  const navigation = useNavigation<Navigation>()
  useEffect(() => {
    let wasOpen = false
    let frame = 0
    const inNextFrame = (move: () => void) => {
      cancelAnimationFrame(frame)
      frame = requestAnimationFrame(move)
    }
    const listeners = [
      navigation.addListener('blur', () => {
        if (drawer.current?.isVisible()) wasOpen = true
        inNextFrame(() => drawer.current?.hide())
      }),
      navigation.addListener('focus', () =>
        inNextFrame(() => {
          if (wasOpen) drawer.current?.show()
          wasOpen = false
        }),
      ),
    ]
    return () => listeners.forEach((remove) => remove())
  }, [navigation, drawer])
}
