'use no memo'

// What the gesture library asks of Reanimated and its worklets, so that its callbacks run on the UI thread.
import { type RefObject, useEffect, useRef } from 'react'

import { onBothThreads, onUiThread } from './uiThread'

type Listener = (event: object) => void

/** For each native view, the worklet that gets the events of its gestures. */
export const uiEvents = new Map<number, Listener>()

export const UIRuntimeId = 1
export const getUIRuntimeHolder = () => ({})
export const createShareable = (_runtime: number, value: unknown) => onBothThreads({ value })
export const isWorkletFunction = (value: unknown) => typeof value === 'function' && '__workletHash' in value

export const useHandler = () => ({ doDependenciesDiffer: true })

export function useEvent(worklet: Listener) {
  const listener = useRef<Listener>(undefined)
  useEffect(() => {
    listener.current = onUiThread(worklet)
  })
  return listener
}

interface Component {
  props: { onGestureHandlerReanimatedEvent: RefObject<Listener | undefined> }
  getComponentViewTag: () => number
}

export class NativeEventsManager {
  constructor(private readonly component: Component) {}

  attachEvents() {
    const { props, getComponentViewTag } = this.component
    uiEvents.set(getComponentViewTag(), (event) => props.onGestureHandlerReanimatedEvent.current?.(event))
  }

  detachEvents() {
    uiEvents.delete(this.component.getComponentViewTag())
  }

  updateEvents() {}
}
