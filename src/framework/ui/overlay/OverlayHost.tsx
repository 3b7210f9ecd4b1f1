import { type ReactNode, use, useEffect, useRef, useSyncExternalStore } from 'react'
import { StyleSheet, View, type ViewInstance } from 'react-native'

import { focus } from '@/platform/focus'
import { clipped } from '@/platform/visibility'

import { BackKeyLevel } from './BackKeyStack'
import {
  coversAll,
  type Layer,
  OnlyCircleContext,
  type OverlayCircle,
  OverlayLayers,
  OverlayLayersContext,
  OverlayOwnerContext,
} from './OverlayLayers'
import { BackKeyLevelContext } from './useBackKey'

/** Outlasts the window, which Android can end and make anew: what she is told meanwhile waits here for the next one. */
const overlays = new OverlayLayers()

interface OverlayHostProps {
  /** While it is given, the overlays outside this circle are not drawn. They stay open, and come back afterwards. */
  only?: OverlayCircle
  children: ReactNode
}

/**
 * Draws every `Overlay` above its children. Mount it once, around the navigator and inside the providers (store,
 * services, safe area, gestures) that the content of overlays needs.
 */
export function OverlayHost({ only, children }: OverlayHostProps) {
  return (
    <OverlayLayersContext value={overlays}>
      <OnlyCircleContext value={only}>
        <Stack overlays={overlays}>{children}</Stack>
      </OnlyCircleContext>
    </OverlayLayersContext>
  )
}

function Stack({ overlays, children }: { overlays: OverlayLayers; children: ReactNode }) {
  const only = use(OnlyCircleContext)
  const open = useSyncExternalStore(overlays.subscribe, overlays.getLayers)
  const promptInTurn = useSyncExternalStore(overlays.subscribe, overlays.getPromptInTurn)
  const layers = open.filter(({ circle, prompt }) => (only ? circle === only : !prompt || prompt === promptInTurn))
  const cover = layers.findLastIndex(coversAll)
  return (
    <View style={styles.host}>
      <View style={styles.screens} {...focus.inertProps(cover >= 0)}>
        {children}
      </View>
      {layers.map((layer, index) => (
        <LayerView key={layer.id} layer={layer} covered={index < cover} />
      ))}
    </View>
  )
}

function LayerView({ layer, covered }: { layer: Layer; covered: boolean }) {
  const view = useRef<ViewInstance>(null)
  const { restoreFocus, circle, prompt } = layer
  const holdsFocus = coversAll(layer)

  useEffect(() => {
    if (!holdsFocus) return undefined
    if (view.current) focus.enter(view.current)
    return restoreFocus
  }, [holdsFocus, restoreFocus])

  // While a modal layer closes, its outer view still catches touches: a double tap must not reach what lies below.
  return (
    <View style={[StyleSheet.absoluteFill, !layer.modal && styles.permeable]} collapsable={false}>
      <View ref={view} style={StyleSheet.absoluteFill} {...focus.inertProps(covered || layer.leaving)}>
        <BackKeyLevelContext value={layer.leaving ? null : BackKeyLevel.Overlay + layer.order}>
          <OverlayOwnerContext value={{ circle, prompt }}>{layer.content}</OverlayOwnerContext>
        </BackKeyLevelContext>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  host: { ...clipped, flex: 1 },
  screens: { flex: 1 },
  permeable: { pointerEvents: 'box-none' },
})
