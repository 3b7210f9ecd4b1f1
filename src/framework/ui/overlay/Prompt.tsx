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

/**
 * False while the lock or a prompt covers the screen. For a tip that is not a dialog, or whose time runs only while she
 * can see it.
 */
export function useIsPromptFree(): boolean {
  const overlays = useOverlayLayers()
  const isLocked = use(OnlyCircleContext) !== undefined
  const hasPrompt = useSyncExternalStore(overlays.subscribe, () => overlays.getPromptInTurn() !== undefined)
  return !isLocked && !hasPrompt
}
