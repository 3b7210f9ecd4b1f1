'use no memo'

// Reanimated and its worklets, as far as the application uses them. Every movement is at its end at once.
import React, { type RefObject, useEffect, useRef, useState, useSyncExternalStore } from 'react'
import {
  ScrollView,
  type ScrollViewInstance,
  type ScrollViewProps,
  StyleSheet,
  View,
  type ViewProps,
} from 'react-native'

import { isOnUiThread, onBothThreads, onScriptThread, onUiThread, runThere } from './uiThread'

export * from './gestures'

/** The UI thread handles what the script sends it one frame later. */
const FRAME_MS = 16

const INTERNALS = '__CLIENT_INTERNALS_DO_NOT_USE_OR_WARN_USERS_THEY_CANNOT_UPGRADE'

const listeners = new Set<() => void>()
const subscribe = (listener: () => void) => {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}
let isFrameDue = false

function drawFrame() {
  isFrameDue = false
  for (const listener of listeners) listener()
}

class SharedValue<T> {
  private isLate = false

  constructor(private current: T) {
    onBothThreads(this)
  }

  get value() {
    return this.get()
  }

  set value(next: T) {
    this.set(next)
  }

  get() {
    complainOfDrawing()
    if (this.isLate && !isOnUiThread()) complain('The script reads a shared value that it has just set.')
    return this.current
  }

  set(next: T | ((current: T) => T)) {
    complainOfDrawing()
    const value = next instanceof Function ? next(this.get()) : next
    const take = () => {
      this.isLate = false
      this.current = value
      if (!isFrameDue) setTimeout(drawFrame)
      isFrameDue = true
    }
    if (isOnUiThread()) return take()
    this.isLate = true
    setTimeout(take, FRAME_MS)
  }
}

/** Does not go through the console, which a release silences. */
const complain = (problem: string) =>
  (globalThis as unknown as { nativeLoggingHook: (text: string, level: number) => void }).nativeLoggingHook(problem, 3)

/**
 * A change of a shared value does not make React draw a component again. So a component must not use one while it is
 * drawn.
 */
function complainOfDrawing() {
  // Outside of a component each hook is the same function, which throws.
  const hooks = (React as unknown as Record<string, { H: typeof React | null }>)[INTERNALS]!.H
  if (hooks && hooks.useState !== (hooks.useEffect as unknown) && !isOnUiThread()) {
    complain('A component uses a shared value while it is drawn.')
  }
}

export const isSharedValue = (value: unknown) => value instanceof SharedValue
export const useSharedValue = <T,>(initial: T) => useState(() => new SharedValue(initial))[0]

export const useDerivedValue = <T,>(worklet: () => T) => onBothThreads({ get: onUiThread(worklet) })

export const useAnimatedStyle = (worklet: () => object) => ({ animated: onUiThread(worklet) })

export function useAnimatedReaction<T>(prepare: () => T, react: (value: T, previous: T | null) => void) {
  const previous = useRef<T>(null)
  useEffect(() => {
    function check() {
      const [before, value] = [previous.current, onUiThread(prepare)()]
      previous.current = value
      if (JSON.stringify(value) !== JSON.stringify(before)) onUiThread(react)(value, before)
    }
    check()
    return subscribe(check)
  }, [prepare, react])
}

function AnimatedView({ style, ...props }: ViewProps) {
  const resolve = (each: unknown): unknown =>
    Array.isArray(each) ? each.map(resolve) : ((each as { animated?: () => object } | null)?.animated?.() ?? each)
  const text = useSyncExternalStore(subscribe, () => JSON.stringify(StyleSheet.flatten([resolve(style) as object])))
  const still = Object.entries(JSON.parse(text)).filter(([key]) => !/^(animation|transition)[A-Z]/.test(key))
  return <View {...props} style={Object.fromEntries(still)} />
}

type ListRef = RefObject<ScrollViewInstance | null> & { offset?: SharedValue<number> }

export const useAnimatedRef = () => useState<ListRef>(() => ({ current: null, offset: new SharedValue(0) }))[0]
export const useScrollOffset = (list: ListRef) => list.offset

function AnimatedScrollView({ ref, ...props }: ScrollViewProps & { ref?: ListRef }) {
  const onScroll: ScrollViewProps['onScroll'] = (event) => {
    runThere(() => ref?.offset?.set(event.nativeEvent.contentOffset[props.horizontal ? 'x' : 'y']))
    props.onScroll?.(event)
  }
  return <ScrollView {...props} ref={ref} onScroll={onScroll} />
}

export default { View: AnimatedView, ScrollView: AnimatedScrollView }

function arrive<T>(target: T, _config?: object, onEnd?: (finished: boolean) => void): T {
  const tell = onEnd && (isOnUiThread() ? onEnd : onUiThread(onEnd))
  if (tell) setTimeout(() => runThere(() => tell(true)), FRAME_MS)
  return target
}
const same = onBothThreads(<T,>(value: T) => value)

export const withTiming = onBothThreads(arrive)
export const withSpring = onBothThreads(arrive)
export const withDelay = onBothThreads(<T,>(_delay: number, target: T) => target)
export const withSequence = onBothThreads(<T,>(...targets: T[]) => targets.at(-1))
export const cancelAnimation = same
export const clamp = onBothThreads((value: number, min: number, max: number) => Math.min(max, Math.max(min, value)))
export const Easing = onBothThreads(new Proxy({}, { get: () => onBothThreads(() => same) }))
export const css = { create: same, keyframes: same }
export const scheduleOnRN = onBothThreads((call: (...args: never[]) => void, ...args: never[]) => {
  const original = onScriptThread(call)
  setTimeout(() => original(...args))
})
export const scheduleOnUI = <Arguments extends never[]>(call: (...args: Arguments) => void, ...args: Arguments) =>
  void setTimeout(() => onUiThread(call)(...args), FRAME_MS)
