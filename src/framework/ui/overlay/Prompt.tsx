import { type ReactNode, use, useId, useSyncExternalStore } from 'react'

import { OnlyCircleContext, OverlayOwnerContext, useOverlayLayers } from './OverlayLayers'

/**
 * Around the dialogs of something that speaks up unasked. They are shown as usual, and appear when it is their turn:
 * not while the application is locked, and only after every earlier prompt has closed.
 *
 *     <Prompt>{confirmDialog}</Prompt>
 */
export function Prompt({ children }: { children: ReactNode }) {
  const prompt = useId()
  return <OverlayOwnerContext value={{ prompt }}>{children}</OverlayOwnerContext>
}

/** For a tip that is no dialog, or whose time runs only while she can see it: false under the lock and under a prompt. */
export function useIsPromptFree(): boolean {
  const overlays = useOverlayLayers()
  const isLocked = use(OnlyCircleContext) !== undefined
  const hasPrompt = useSyncExternalStore(overlays.subscribe, () => overlays.getPromptInTurn() !== undefined)
  return !isLocked && !hasPrompt
}
