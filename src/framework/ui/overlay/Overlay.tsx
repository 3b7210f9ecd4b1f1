import { NavigationContext, NavigationRouteContext } from '@react-navigation/native'
import { type ReactNode, use, useId, useLayoutEffect } from 'react'

import type { BackKeyHandler } from './BackKeyStack'
import { OverlayOwnerContext, useOverlayLayers } from './OverlayLayers'
import { useBackKey } from './useBackKey'

interface OverlayProps {
  /** Laid out in a view that fills the window. Of the owner's contexts only navigation and route reach it. */
  children: ReactNode
  /** Without it, the back key does nothing while the overlay is open. */
  onBackKey?: BackKeyHandler
  /** Still drawn for its closing movement, but no longer taking touches, focus or the back key. */
  leaving?: boolean
}

const keepKey = () => true

/** Shows its children above all screens and all earlier overlays for as long as it is mounted. */
export function Overlay({ children, onBackKey = keepKey, leaving = false }: OverlayProps) {
  const overlays = useOverlayLayers()
  const { circle, prompt } = use(OverlayOwnerContext)
  const navigation = use(NavigationContext)
  const route = use(NavigationRouteContext)
  const id = useId()

  useLayoutEffect(() => {
    const content = (
      <NavigationContext value={navigation}>
        <NavigationRouteContext value={route}>
          <BackKey handler={onBackKey} />
          {children}
        </NavigationRouteContext>
      </NavigationContext>
    )
    overlays.put({ id, content, modal: true, leaving, circle, prompt })
  }, [overlays, id, children, onBackKey, leaving, circle, prompt, navigation, route])

  useLayoutEffect(() => () => overlays.remove(id), [overlays, id])

  return null
}

/** Stands before the content, so that handlers inside the content are newer and are asked first. */
function BackKey({ handler }: { handler: BackKeyHandler }) {
  useBackKey(handler)
  return null
}
