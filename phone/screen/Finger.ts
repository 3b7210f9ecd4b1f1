/*
 * Turns one finger's way over the glass into the events that React Native and the gesture library
 * would send. On touching, it looks up the view under the point and gathers the gestures of that
 * view and its ancestors. Each later step goes first to these gestures and then, as a touch, to
 * the view. The gestures read position and velocity from the finger, and the first to activate
 * calls back into it, which cancels the others and ends the press.
 */
import type { Point, Screen } from './Screen'
import { ancestorsOf, isScroller, type View, viewAt } from './View'
import type { Props } from './ViewTree'

/** Carries a gesture's event to the application, and to a worklet if that is what waits for it. */
export type Tell = (detector: View, event: Props, toWorklet: boolean) => void

/** A finger that has rested for this long is not moving when it lifts. */
const RESTED_MS = 60

/** One finger on the glass. It touches React Native's views, and drives the gestures of all views around the one it is on. */
export class Finger {
  /**
   * In points per second, taken from the last move alone.
   */
  velocity: Point = { x: 0, y: 0 }
  private movedAt = Date.now()
  private readonly pressed: View | undefined
  private readonly drags: (Drag | Scroll)[]
  /** The gestures that a plain view around the finger keeps from it. */
  private readonly blocked: number[] = []
  /**
   * Once set it stays set, and the view hears no more touches from this finger.
   */
  private isTaken = false

  constructor(
    private readonly screen: Screen,
    tell: Tell,
    public at: Point,
  ) {
    // Settled on touching: later events go to this view even when the finger has left it. Where
    // there is no view, the finger has no effect.
    this.pressed = viewAt(screen.root, at.x, at.y)
    const around = this.pressed ? [this.pressed, ...ancestorsOf(this.pressed)] : []
    this.drags = around.flatMap((view) =>
      ((view.props.handlerTags ?? []) as number[]).flatMap((tag) => {
        const config = screen.gestures.get(tag)
        if (!config || config.enabled === false) return []
        // Such a handler sends no events here. Around a scroller it competes for the finger;
        // around another view it only names the gestures that may not activate.
        if (config.kind === 'NativeViewGestureHandler') {
          if (isScroller(view.children[0]!)) return new Scroll(this, view.children[0]!)
          this.blocked.push(...(config.blocksHandlers ?? []))
          return []
        }
        return new Drag(this, view, tag, config, (event) => tell(view, event, config.dispatchesReanimatedEvents))
      }),
    )
    // Only now, when all gestures are gathered and the blocked ones are known.
    for (const drag of this.drags) drag.touch()
    this.press('topTouchStart')
  }

  moveTo(at: Point): void {
    // At least one millisecond, so that two moves at the same instant do not divide by zero. A
    // move of 30 points in 15 milliseconds gives 2000.
    const seconds = Math.max(1, Date.now() - this.movedAt) / 1000
    this.velocity = { x: (at.x - this.at.x) / seconds, y: (at.y - this.at.y) / seconds }
    this.movedAt = Date.now()
    this.at = at
    for (const drag of this.drags) drag.move()
    this.press('topTouchMove')
  }

  lift(): void {
    // Comes before the gestures hear of the lift, because their last event carries the velocity. A
    // shorter rest keeps that of the last move.
    if (Date.now() - this.movedAt > RESTED_MS) this.velocity = { x: 0, y: 0 }
    for (const drag of this.drags) drag.lift()
    this.press('topTouchEnd')
  }

  isFreeFor(handlerTag: number): boolean {
    return !this.blocked.includes(handlerTag)
  }

  /** The first gesture that becomes active takes the finger from all other gestures, and ends the press. */
  takeFor(taker: Drag | Scroll): void {
    for (const drag of this.drags) if (drag !== taker) drag.cancel()
    // Must come before the flag is set, since press sends nothing once the finger is taken.
    this.press('topTouchCancel')
    this.isTaken = true
  }

  private press(event: string): void {
    if (!this.pressed || this.isTaken) return
    const { tag, frame } = this.pressed
    const { x: pageX, y: pageY } = this.at
    const place = { pageX, pageY, locationX: pageX - frame.x, locationY: pageY - frame.y }
    const touch = { identifier: 0, target: tag, ...place, timestamp: Date.now() }
    // On end and cancel no finger is left on the glass, so this list is empty while changedTouches
    // still names the finger.
    const touches = /Start|Move/.test(event) ? [touch] : []
    this.screen.tree.emit(this.pressed, event, { ...touch, touches, changedTouches: [touch] })
  }
}

/**
 * These numbers go out in the events, so they must agree with the gesture library's own.
 */
const State = { Waiting: 0, Failed: 1, Begun: 2, Cancelled: 3, Active: 4, Ended: 5 }
const Touches = { Down: 1, Moved: 2, Up: 3, Cancelled: 4 }

/** Further than this is no tap. */
const SLOP = 8

/** A scroll view that the library knows. It moves nothing here, but takes the finger as soon as it would scroll. */
class Scroll {
  private isOn = true
  private readonly start: Point

  constructor(
    private readonly finger: Finger,
    private readonly view: View,
  ) {
    this.start = finger.at
  }

  /**
   * Empty, so that the finger can treat scrollers and drags alike.
   */
  touch(): void {}
  lift(): void {}

  move(): void {
    const axis = this.view.props.horizontal ? 'x' : 'y'
    // Counts only the axis in which the view scrolls: 8 points are still a tap, 9 take the finger.
    if (!this.isOn || Math.abs(this.finger.at[axis] - this.start[axis]) <= SLOP) return
    this.finger.takeFor(this)
    this.isOn = false
  }

  cancel(): void {
    this.isOn = false
  }
}

/** A pan gesture, by the rules and in the order of the library's own code for Android and iOS. */
class Drag {
  private state = State.Waiting
  /**
   * Where the finger touched, and from activation on, where it was then.
   */
  private start: Point
  private resting: ReturnType<typeof setTimeout> | undefined

  constructor(
    private readonly finger: Finger,
    private readonly detector: View,
    private readonly handlerTag: number,
    private readonly config: Props,
    private readonly tell: (event: Props) => void,
  ) {
    this.start = finger.at
  }

  touch(): void {
    this.tellTouch(Touches.Down)
    this.enter(State.Begun)
    const { activateAfterLongPress: ms } = this.config
    // The finger may rest without any move, so a timer has to activate the gesture.
    if (ms) this.resting = setTimeout(() => this.activate(), ms)
  }

  move(): void {
    if (!this.isOn) return
    this.tellTouch(Touches.Moved)
    // Failing is tested first: a move that passes both a fail limit and an active limit fails.
    if (this.state === State.Begun && this.mustFail()) this.enter(State.Failed)
    if (this.state === State.Begun && this.mayActivate()) this.activate()
    // The move that activates thus sends two events: the change of state, then an update.
    if (this.state === State.Active) this.tellState({})
  }

  lift(): void {
    if (!this.isOn) return
    this.tellTouch(Touches.Up)
    // A drag that ends before it became active has failed.
    this.enter(this.state === State.Active ? State.Ended : State.Failed)
  }

  cancel(): void {
    if (!this.isOn) return
    this.tellTouch(Touches.Cancelled)
    this.enter(State.Cancelled)
  }

  private get isOn() {
    return this.state === State.Begun || this.state === State.Active
  }

  private get way(): Point {
    return { x: this.finger.at.x - this.start.x, y: this.finger.at.y - this.start.y }
  }

  private mustFail(): boolean {
    const { config, way } = this
    // Leaving the spot before the time is up ends the wait. Once active, the drag is no longer
    // tested for failing.
    if (config.activateAfterLongPress) return Math.hypot(way.x, way.y) > SLOP
    return (
      isPast(way.x, config.failOffsetXStart, config.failOffsetXEnd) ||
      isPast(way.y, config.failOffsetYStart, config.failOffsetYEnd)
    )
  }

  private mayActivate(): boolean {
    const { config, way } = this
    // Once any offset is set, distance alone no longer activates unless minDist is given. Without
    // offsets, 6 points across and 6 down make about 8.5 and activate.
    const hasOffsets = Object.keys(config).some((key) => /^(active|fail)Offset/.test(key))
    return (
      isPast(way.x, config.activeOffsetXStart, config.activeOffsetXEnd) ||
      isPast(way.y, config.activeOffsetYStart, config.activeOffsetYEnd) ||
      Math.hypot(way.x, way.y) >= (config.minDist ?? (hasOffsets ? Infinity : SLOP))
    )
  }

  private activate(): void {
    // A blocked gesture stays begun and takes nothing from the others.
    if (!this.finger.isFreeFor(this.handlerTag)) return
    // The others hear that they are cancelled before this one reports that it is active.
    this.finger.takeFor(this)
    // Translation counts from here: activated at 10 and moved to 25, it reports 15, not the way
    // since the touch.
    this.start = this.finger.at
    this.enter(State.Active)
  }

  private enter(state: number): void {
    // Any state after begun ends the wait, or the timer could activate a gesture that is already
    // over.
    if (state !== State.Begun) clearTimeout(this.resting)
    const oldState = this.state
    this.state = state
    // The oldState marks a change of state; updates during a drag come without it.
    this.tellState({ oldState })
  }

  private tellState(change: { oldState?: number }): void {
    const { way, finger, place } = this
    const movement = {
      translationX: way.x,
      translationY: way.y,
      velocityX: finger.velocity.x,
      velocityY: finger.velocity.y,
    }
    const handlerData = { ...place, ...movement, numberOfPointers: 1, pointerType: 0 }
    this.tell({ handlerTag: this.handlerTag, state: this.state, ...change, handlerData })
  }

  private tellTouch(eventType: number): void {
    if (!this.config.needsPointerData) return
    const touches = [{ id: 0, ...this.place }]
    const { handlerTag, state } = this
    this.tell({
      handlerTag,
      state,
      eventType,
      numberOfTouches: 1,
      allTouches: touches,
      changedTouches: touches,
      pointerType: 0,
    })
  }

  /** Within the view that the detector stands around. */
  private get place() {
    const { x, y } = this.finger.at
    // A detector without a child measures from its own frame.
    const frame = this.detector.children[0]?.frame ?? this.detector.frame
    return { x: x - frame.x, y: y - frame.y, absoluteX: x, absoluteY: y }
  }
}

/**
 * A limit that is not set is infinite and cannot be passed. Lying exactly on a limit is not past
 * it.
 */
const isPast = (way: number, start = -Infinity, end = Infinity) => way < start || way > end
