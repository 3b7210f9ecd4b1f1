import { NavigationContext } from '@react-navigation/native'
import { createContext, use, useEffectEvent, useLayoutEffect } from 'react'

import { backKeySource } from '@/platform/back-key'

import { type BackKeyHandler, BackKeyLevel, BackKeyStack } from './BackKeyStack'

const stack = new BackKeyStack()

/** The level of the surrounding screen or overlay; null in a hidden tab, and in an overlay that is on its way out. */
export const BackKeyLevelContext = createContext<number | null>(BackKeyLevel.Screen)

/**
 * Offers the back key to `handler` while `enabled`. Overlays are asked first, from the top, then the screen in front,
 * then the navigator, which passes `BackKeyLevel.Navigator`.
 */
export function useBackKey(handler: BackKeyHandler, enabled = true, ownLevel?: number): void {
  const level = ownLevel ?? use(BackKeyLevelContext)
  const navigation = use(NavigationContext)

  const onPress = useEffectEvent(() => {
    const isCovered = level === BackKeyLevel.Screen && navigation?.isFocused() === false
    return !isCovered && handler()
  })

  useLayoutEffect(() => {
    if (!enabled || level === null) return undefined
    backKeySource.listen(stack.press)
    return stack.add(() => onPress(), level)
  }, [enabled, level])
}
