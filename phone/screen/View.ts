import type { ShadowNode } from './ViewTree'

export interface Box {
  x: number
  y: number
  width: number
  height: number
}

/** A native view that has been laid out. */
export interface View extends ShadowNode {
  parent: View | undefined
  children: View[]
  /** Within its parent, as Yoga has placed it. */
  box: Box
  /** Within the window, shifted by transforms and scrolling. */
  frame: Box
}

export const isText = ({ type }: ShadowNode) => /^RCT(Selectable)?Text$/.test(type)
export const isField = ({ type }: ShadowNode) => type.includes('TextInput')
export const isDrawing = ({ type }: ShadowNode) => type.startsWith('RNSVGSvgView')
export const isScroller = ({ type }: ShadowNode) => type.endsWith('ScrollView')
export const isControl = (view: View) =>
  isField(view) || (view.props.accessible === true && givenProps(view).onResponderRelease !== undefined)

/** The properties as the component gave them, before React Native dropped what it does not know. */
export const givenProps = ({ fiber }: ShadowNode) => fiber.stateNode.canonical?.currentProps ?? {}

export const textOf = (node: ShadowNode): string =>
  node.type === 'RCTRawText' ? node.props.text : node.children.map(textOf).join('')

export const roleOf = (view: View): string | undefined =>
  isField(view) ? 'textbox' : (view.props.role ?? view.props.accessibilityRole)

export const nameOf = (view: View): string => view.props.accessibilityLabel ?? textOf(view)

export const middleOf = ({ frame }: View) => ({ x: frame.x + frame.width / 2, y: frame.y + frame.height / 2 })

export const describe = (view: View) => `${roleOf(view) ?? view.type} "${nameOf(view).slice(0, 40)}"`

export const ancestorsOf = ({ parent }: View): View[] => (parent ? [parent, ...ancestorsOf(parent)] : [])

export const isDrawn = ({ props }: View) => props.display !== 'none' && props.opacity !== 0 && props.activityState !== 0

/** Drawn, and not put out of reach as a screen under a dialog is. */
export const isInReach = (view: View) =>
  isDrawn(view) &&
  !view.props.accessibilityElementsHidden &&
  view.props.importantForAccessibility !== 'no-hide-descendants'

/** A view and all in it, without the branches that fail the test. */
export function flatten(view: View, enter: (view: View) => boolean = () => true): View[] {
  return enter(view) ? [view, ...view.children.flatMap((child) => flatten(child, enter))] : []
}

/** From the back to the front. */
export const inPaintOrder = ({ children }: View) =>
  children.toSorted((a, b) => (a.props.zIndex ?? 0) - (b.props.zIndex ?? 0))

/** How far a transform moves a view. Turning and scaling are left aside. */
export function shiftOf({ props, box }: View): { x: number; y: number } {
  const steps: Record<string, number | string>[] = Array.isArray(props.transform) ? props.transform : []
  const sum = (key: string, whole: number) =>
    steps.reduce(
      (total, { [key]: by = 0 }) => total + (typeof by === 'string' ? (parseFloat(by) * whole) / 100 : by),
      0,
    )
  return { x: sum('translateX', box.width), y: sum('translateY', box.height) }
}

/** The view that a finger at this point lands on. */
export function viewAt(view: View, x: number, y: number): View | undefined {
  const { frame, props } = view
  if (props.display === 'none' || props.activityState === 0 || props.pointerEvents === 'none') return undefined
  const isWithin = x >= frame.x && x < frame.x + frame.width && y >= frame.y && y < frame.y + frame.height
  if (!isWithin && ['hidden', 'scroll'].includes(props.overflow)) return undefined
  if (props.pointerEvents !== 'box-only') {
    for (const child of inPaintOrder(view).reverse()) {
      const hit = viewAt(child, x, y)
      if (hit) return hit
    }
  }
  return isWithin && props.pointerEvents !== 'box-none' ? view : undefined
}
