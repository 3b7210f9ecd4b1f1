import { createContext, type ReactNode } from 'react'

import { focus } from '@/platform/focus'

export interface LayerContent {
  readonly id: string
  readonly content: ReactNode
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
  private readonly listeners = new Set<() => void>()

  getLayers = (): readonly Layer[] => this.layers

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

  private rememberFocus({ modal }: LayerContent): () => void {
    if (!modal) return () => {}
    const restore = focus.remember()
    const opener = this.layers.findLast((layer) => layer.modal)
    return () => {
      restore()
      // The layer this one was opened from may be gone by now; the focus then goes where that one had it from.
      if (opener && !this.layers.some((layer) => layer.order === opener.order && coversAll(layer))) {
        opener.restoreFocus()
      }
    }
  }

  private publish(layers: readonly Layer[]): void {
    this.layers = layers
    for (const listener of this.listeners) listener()
  }
}

export const OverlayLayersContext = createContext<OverlayLayers | null>(null)
