import { quiet } from '../native/Fake'

// oxlint-disable-next-line typescript/no-explicit-any -- Each kind of native view has properties of its own.
export type Props = Record<string, any>

/** A native view as React hands it over. Its style is spread among its properties. */
export interface ShadowNode {
  tag: number
  type: string
  props: Props
  children: ShadowNode[]
  /** React's own record of the view, to which events are addressed. */
  fiber: { stateNode: { canonical?: { currentProps: Props } } }
}

type Dispatch = (fiber: object, event: string, payload: object) => void

const copy = (node: ShadowNode, props: Props | undefined, children: ShadowNode[]): ShadowNode => ({
  ...node,
  props: { ...node.props, ...props },
  children,
})

const EMPTY: ShadowNode[] = []

/** The native half of React's renderer: it keeps the tree that was last committed, and carries events back. */
export class ViewTree {
  readonly manager: object
  /** The root tag of the surface in front. */
  shown = 1

  private readonly surfaces = new Map<number, ShadowNode[]>()

  private dispatch: Dispatch | undefined

  constructor(onCommand: (node: ShadowNode, command: string, args: unknown[]) => void) {
    this.manager = quiet({
      createNode: (tag: number, type: string, _root: number, props: Props | null, fiber: ShadowNode['fiber']) =>
        ({ tag, type, props: props ?? {}, children: [], fiber }) satisfies ShadowNode,
      cloneNodeWithNewChildren: (node: ShadowNode) => copy(node, undefined, []),
      cloneNodeWithNewProps: (node: ShadowNode, props: Props) => copy(node, props, [...node.children]),
      cloneNodeWithNewChildrenAndProps: (node: ShadowNode, props: Props) => copy(node, props, []),
      appendChild: (parent: ShadowNode, child: ShadowNode) => parent.children.push(child),
      createChildSet: () => [],
      appendChildToSet: (set: ShadowNode[], child: ShadowNode) => set.push(child),
      completeRoot: (root: number, set: ShadowNode[]) => this.surfaces.set(root, set),
      registerEventHandler: (dispatch: Dispatch) => (this.dispatch = dispatch),
      dispatchCommand: onCommand,
      unstable_DefaultEventPriority: 0,
      unstable_DiscreteEventPriority: 1,
      unstable_ContinuousEventPriority: 2,
      unstable_IdleEventPriority: 3,
      unstable_getCurrentEventPriority: () => 0,
    })
  }

  get roots(): ShadowNode[] {
    return this.surfaces.get(this.shown) ?? EMPTY
  }

  emit({ fiber, tag }: ShadowNode, event: string, payload: object = {}): void {
    this.dispatch?.(fiber, event, { target: tag, ...payload })
  }
}
