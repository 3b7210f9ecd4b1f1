import { createContext, type ReactNode, use } from 'react'

import { focus } from '@/platform/focus'

/** The overlays that have a part in the app lock: those of the lock screen, and those of signing in. */
export type OverlayCircle = 'lock' | 'signIn'

/** What an overlay belongs to. An overlay that is opened from within another has the same owner. */
export interface OverlayOwner {
  readonly circle?: OverlayCircle
  /** Names the `Prompt` around it. */
  readonly prompt?: string
}

export interface LayerContent extends OverlayOwner {
  readonly id: string
  readonly content: ReactNode
  /** Takes the focus, and puts all below it out of reach. */
  readonly modal: boolean
  readonly leaving: boolean
}

export interface Layer extends LayerContent {
  /** Grows with every opening. */
  readonly order: number
  readonly restoreFocus: () => void
}

export const coversAll = (layer: LayerContent): boolean => layer.modal && !layer.leaving

/** What lies over the screens, bottom first. */
export class OverlayLayers {
  private layers: readonly Layer[] = []
  private openings = 0
  private promptInTurn: string | undefined
  private readonly listeners = new Set<() => void>()

  getLayers = (): readonly Layer[] => this.layers

  getPromptInTurn = (): string | undefined => this.promptInTurn

  subscribe = (listener: () => void): (() => void) => {
    this.listeners.add(listener)
    return () => this.listeners.delete(listener)
  }

  put(next: LayerContent): void {
    const known = this.layers.find(({ id }) => id === next.id)
    if (known && (next.leaving || !known.leaving)) {
      this.publish(this.layers.map((layer) => (layer === known ? { ...known, ...next } : layer)))
    } else {
      const opened = { ...next, order: this.openings++, restoreFocus: this.rememberFocus(next) }
      this.publish([...this.layers.filter((layer) => layer !== known), opened])
    }
  }

  remove(id: string): void {
    this.publish(this.layers.filter((layer) => layer.id !== id))
  }

  /** Notices are the layers that belong to no screen. They wait behind the lock, and must not meet somebody else. */
  removeNotices(): void {
    this.publish(this.layers.filter(({ modal }) => modal))
  }

  private rememberFocus({ modal }: LayerContent): () => void {
    if (!modal) return () => {}
    const restore = focus.remember()
    const opener = this.layers.findLast((layer) => layer.modal)
    return () => {
      restore()
      // The layer that opened this one may be gone by now. The focus then returns to where that layer took it from.
      if (opener && !this.layers.some((layer) => layer.order === opener.order && coversAll(layer))) {
        opener.restoreFocus()
      }
    }
  }

  private publish(layers: readonly Layer[]): void {
    this.layers = layers
    // A prompt keeps its turn from one of its dialogs to the next.
    const prompts = layers.flatMap(({ prompt }) => prompt ?? [])
    this.promptInTurn = prompts.find((prompt) => prompt === this.promptInTurn) ?? prompts[0]
    for (const listener of this.listeners) listener()
  }
}

export const OverlayLayersContext = createContext<OverlayLayers | null>(null)
export const OverlayOwnerContext = createContext<OverlayOwner>({})
export const OnlyCircleContext = createContext<OverlayCircle | undefined>(undefined)

export function useOverlayLayers(): OverlayLayers {
  'use memo'
  const overlays = use(OverlayLayersContext)
  if (!overlays) throw new Error('An overlay needs an OverlayHost above it')
  return overlays
}
