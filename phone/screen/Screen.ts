import type { System } from '../bundle/build'
import { layOut } from './layOut'
import { ancestorsOf, type Box, flatten, givenProps, isScroller, shiftOf, type View } from './View'
import { type Props, type ShadowNode, ViewTree } from './ViewTree'

export interface Display {
  os: System
  width: number
  height: number
  /** The status bar, and the navigation bar or home indicator. Both lie over the application. */
  insets: { top: number; bottom: number; left: number; right: number }
  /** By how much she has enlarged all letters in the phone's settings. */
  fontScale: number
}

export interface Point {
  x: number
  y: number
}

/**
 * The window: it lays out what React has committed, scrolls, and sends the views the same events as the system does.
 */
export class Screen {
  readonly tree = new ViewTree((node, command, args) => this.commands.push(() => this.obey(node, command, args)))

  /** The settings of each of the gesture library's gestures. */
  readonly gestures = new Map<number, Props>()
  /** For each view, the properties that a native animation sets without React. */
  readonly animated = new Map<number, () => Props>()
  hasMoved = false

  private laidOut: { roots: ShadowNode[]; root: View; byTag: Map<number, View> } | undefined
  private readonly offsets = new Map<number, Point>()
  private readonly told = new Map<number, string>()
  private readonly commands: (() => void)[] = []
  private toldOf: View | undefined

  constructor(
    private size: Display,
    private readonly complain: (problem: string) => void,
  ) {}

  get display(): Display {
    return this.size
  }

  /** She folds or turns the phone, splits the window, or chooses other letters. */
  resize(size: Partial<Display>): void {
    this.size = { ...this.size, ...size }
    this.laidOut = undefined
  }

  get root(): View {
    const { roots } = this.tree
    if (this.laidOut?.roots !== roots) {
      const { width, height } = this.display
      const window = { tag: 1, type: 'Window', props: { width, height }, children: roots, fiber: { stateNode: {} } }
      const root = layOut(window, this.display, this.complain)
      this.place(root, 0, 0)
      this.laidOut = { roots, root, byTag: new Map(flatten(root).map((view) => [view.tag, view])) }
    }
    return this.laidOut.root
  }

  find({ tag }: ShadowNode): View | undefined {
    return this.root && this.laidOut?.byTag.get(tag)
  }

  /** Sends the events that are due after a commit. Answers whether there was anything new. */
  flush(): boolean {
    const { root } = this
    const commands = this.commands.splice(0)
    if (this.hasMoved) this.place(root, 0, 0)
    this.hasMoved = false
    if (root === this.toldOf && commands.length === 0) return false
    this.toldOf = root
    for (const view of flatten(root)) this.tell(view)
    for (const command of commands) command()
    return true
  }

  offsetOf(scroller: View): Point {
    return this.offsets.get(scroller.tag) ?? { x: 0, y: 0, ...scroller.props.contentOffset }
  }

  /** The furthest that a list can be scrolled. */
  rangeOf({ box, children }: View): Point {
    const content = children.at(-1)?.box ?? box
    return { x: Math.max(0, content.width - box.width), y: Math.max(0, content.height - box.height) }
  }

  /** Brings a view to the middle of every list around it that does not show it whole. */
  reveal(view: View): void {
    for (const scroller of ancestorsOf(view).filter(isScroller)) {
      const offset = this.offsetOf(scroller)
      const by = (start: 'x' | 'y', size: 'width' | 'height') => {
        const [before, spare] = [view.frame[start] - scroller.frame[start], scroller.frame[size] - view.frame[size]]
        return before >= 0 && before <= spare / 2 ? 0 : before - spare / 2
      }
      this.scroll(scroller, offset.x + by('x', 'width'), offset.y + by('y', 'height'))
    }
  }

  private tell(view: View): void {
    const { tag, box, type } = view
    const isProvider = type === 'RNCSafeAreaProvider'
    if (!isProvider && !givenProps(view).onLayout) return
    const news = JSON.stringify(box)
    if (this.told.get(tag) === news) return
    this.told.set(tag, news)
    if (isProvider) this.tree.emit(view, 'topInsetsChange', { insets: this.display.insets, frame: box })
    else this.tree.emit(view, 'topLayout', { layout: box })
  }

  private obey(node: ShadowNode, command: string, [x, y]: unknown[]): void {
    const view = this.find(node)
    if (view && command === 'scrollTo') this.scroll(view, Number(x), Number(y))
    if (view && command === 'scrollToEnd') this.scroll(view, Infinity, Infinity)
  }

  private scroll(scroller: View, x: number, y: number): void {
    const [range, before] = [this.rangeOf(scroller), this.offsetOf(scroller)]
    const contentOffset = { x: Math.max(0, Math.min(x, range.x)), y: Math.max(0, Math.min(y, range.y)) }
    if (contentOffset.x === before.x && contentOffset.y === before.y) return
    this.offsets.set(scroller.tag, contentOffset)
    this.place(
      scroller,
      scroller.frame.x - scroller.box.x - shiftOf(scroller).x,
      scroller.frame.y - scroller.box.y - shiftOf(scroller).y,
    )
    const sizes: Record<string, Box | undefined> = {
      layoutMeasurement: scroller.box,
      contentSize: scroller.children.at(-1)?.box,
    }
    this.tree.emit(scroller, 'topScroll', { contentOffset, ...sizes })
  }

  private place(view: View, left: number, top: number): void {
    const animate = this.animated.get(view.tag)
    if (animate) view.props = { ...view.props, ...animate() }
    const shift = shiftOf(view)
    view.frame = { ...view.box, x: left + view.box.x + shift.x, y: top + view.box.y + shift.y }
    const offset = isScroller(view) ? this.offsetOf(view) : { x: 0, y: 0 }
    for (const child of view.children) this.place(child, view.frame.x - offset.x, view.frame.y - offset.y)
  }
}
