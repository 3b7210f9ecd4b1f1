import { type ReactNode, use, useId, useSyncExternalStore } from 'react'

import { OnlyCircleContext, OverlayOwnerContext, useOverlayLayers } from './OverlayLayers'

/**
 * Goes around dialogs that open without her asking. Show them as usual. Each appears when it is its turn: not while the
 * application is locked, and only after every earlier prompt has closed.
 *
 *     <Prompt>{confirmDialog}</Prompt>
 */
export function Prompt({ children }: { children: ReactNode }) {
  const prompt = useId()
  return <OverlayOwnerContext value={{ prompt }}>{children}</OverlayOwnerContext>
}

/** False while the lock, a dialog or a drawer covers the screens. For what should wait until she can see it. */
export function useIsUncovered(): boolean {
  const overlays = useOverlayLayers()
  const isLocked = use(OnlyCircleContext) !== undefined
  const isCovered = useSyncExternalStore(overlays.subscribe, () => overlays.getLayers().some(({ modal }) => modal))
  return !isLocked && !isCovered
}
