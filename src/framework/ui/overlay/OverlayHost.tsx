import { type ReactNode, useEffect, useRef, useState, useSyncExternalStore } from 'react'
import { StyleSheet, View, type ViewInstance } from 'react-native'

import { focus } from '@/platform/focus'
import { clipped } from '@/platform/visibility'

import { BackKeyLevel } from './BackKeyStack'
import { coversAll, type Layer, OverlayLayers, OverlayLayersContext } from './OverlayLayers'
import { BackKeyLevelContext } from './useBackKey'

/**
 * Draws every `Overlay` above its children. Mount it once, around the navigator and inside the providers (store,
 * services, safe area, gestures) that the content of overlays needs.
 */
export function OverlayHost({ children }: { children: ReactNode }) {
  const [overlays] = useState(() => new OverlayLayers())
  return (
    <OverlayLayersContext value={overlays}>
      <Stack overlays={overlays}>{children}</Stack>
    </OverlayLayersContext>
  )
}

function Stack({ overlays, children }: { overlays: OverlayLayers; children: ReactNode }) {
  const layers = useSyncExternalStore(overlays.subscribe, overlays.getLayers)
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
  const { restoreFocus } = layer
  const holdsFocus = coversAll(layer)

  useEffect(() => {
    if (!holdsFocus) return undefined
    if (view.current) focus.enter(view.current)
    return restoreFocus
  }, [holdsFocus, restoreFocus])

  // The outer view goes on catching touches while a modal layer leaves, so that a double tap ends there.
  return (
    <View style={[StyleSheet.absoluteFill, !layer.modal && styles.permeable]} collapsable={false}>
      <View ref={view} style={StyleSheet.absoluteFill} {...focus.inertProps(covered || layer.leaving)}>
        <BackKeyLevelContext value={layer.leaving ? null : BackKeyLevel.Overlay + layer.order}>
          {layer.content}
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
