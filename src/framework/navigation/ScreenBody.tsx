import { useNavigation } from '@react-navigation/native'
import { useCardAnimation } from '@react-navigation/stack'
import { createContext, type ReactNode, use, useDeferredValue, useEffect, useRef, useState } from 'react'
import { StyleSheet, View, type ViewInstance } from 'react-native'

import { slide } from '@/platform/slide'
import { BaseStyles } from '@/resources/BaseStyles'

import type { Navigation } from './pages'

/** When the next screen slides in, the stack moves the one below aside by this share of its width. */
const GIVES_WAY = 0.3

const StandsContext = createContext(false)

/** Whether the screen has slid in and is in front. On a slow phone, it is built too late for the navigator's event. */
export const useScreenStands = (): boolean => use(StandsContext)

/**
 * Her tap builds only the empty page and its header, so the slide begins at once. The screen itself is built in the
 * background; on a fast phone it is there before anything moves. The first screen does not slide, and is built at once.
 */
export function ScreenBody({ children }: { children: ReactNode }) {
  const isBuilt = useDeferredValue(true, useCardAnimation().index === 0)
  const body = useUnbrokenSlide()
  const navigation = useNavigation<Navigation>()
  const [stands, setStands] = useState(false)
  useEffect(() => navigation.addListener('transitionEnd', () => setStands(navigation.isFocused())), [navigation])
  useEffect(() => navigation.addListener('blur', () => setStands(false)), [navigation])

  return (
    <View ref={body} style={isBuilt ? styles.body : BaseStyles.basePage}>
      <StandsContext value={stands}>{isBuilt && children}</StandsContext>
    </View>
  )
}

/** Keeps the slide moving on platforms where building the screen would stop it. */
function useUnbrokenSlide() {
  const body = useRef<ViewInstance>(null)
  const { current, next, layouts } = useCardAnimation()
  const { width } = layouts.screen

  useEffect(() => {
    const { place } = slide
    if (!place) return undefined
    const shares = { entered: 1, covered: 0 }
    const follow =
      (share: keyof typeof shares) =>
      ({ value }: { value: number }) => {
        shares[share] = value
        if (body.current) place(body.current, width * (1 - shares.entered - GIVES_WAY * shares.covered))
      }
    const entering = current.progress.addListener(follow('entered'))
    const covering = next?.progress.addListener(follow('covered'))
    return () => {
      current.progress.removeListener(entering)
      if (covering) next?.progress.removeListener(covering)
    }
  }, [current.progress, next?.progress, width])

  return body
}

const styles = StyleSheet.create({
  body: { flex: 1 },
})
