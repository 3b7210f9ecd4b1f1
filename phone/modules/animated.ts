import { type Fake, quiet } from '../native/Fake'
import type { Props } from '../screen/ViewTree'

function interpolate({ inputRange, outputRange, extrapolateLeft, extrapolateRight }: Props, input: number): number {
  const [first, last] = [inputRange[0], inputRange.at(-1)]
  if (input <= first && extrapolateLeft === 'clamp') return outputRange[0]
  if (input >= last && extrapolateRight === 'clamp') return outputRange.at(-1)
  const to =
    input >= last
      ? inputRange.length - 1
      : Math.max(
          1,
          inputRange.findIndex((edge: number) => edge > input),
        )
  const share = (input - inputRange[to - 1]) / (inputRange[to] - inputRange[to - 1] || 1)
  return outputRange[to - 1] + share * (outputRange[to] - outputRange[to - 1])
}

/** The native driver of React Native's own animations, which slides the screens. Each is at its end after one frame. */
export default (({ screen }) => {
  const nodes = new Map<number, Props>()
  const parents = new Map<number, number>()
  const each = (tags: Record<string, number>) => Object.entries(tags).map(([key, tag]) => [key, valueOf(tag)])

  // oxlint-disable-next-line typescript/no-explicit-any -- A node gives a number, a transform or a style.
  function valueOf(tag: number | undefined): any {
    const node = nodes.get(tag ?? 0)
    const inputs: number[] = node?.input?.map?.(valueOf) ?? []
    switch (node?.type) {
      case 'value':
        return node.value + node.offset
      case 'addition':
        return inputs.reduce((a, b) => a + b)
      case 'subtraction':
        return inputs.reduce((a, b) => a - b)
      case 'multiplication':
        return inputs.reduce((a, b) => a * b)
      case 'interpolation':
        return interpolate(node, valueOf(parents.get(tag!)))
      case 'transform':
        return node.transforms.map((step: Props) => ({ [step.property]: step.value ?? valueOf(step.nodeTag) }))
      case 'style':
        return Object.fromEntries(each(node.style))
      case 'props':
        return valueOf(node.props.style)
      default:
        return undefined
    }
  }

  function setValue(tag: number, value: number) {
    nodes.set(tag, { ...nodes.get(tag), value })
    screen.hasMoved = true
  }

  const driver = quiet({
    createAnimatedNode: (tag: number, node: Props) => nodes.set(tag, node),
    connectAnimatedNodes: (parent: number, child: number) => parents.set(child, parent),
    connectAnimatedNodeToView(tag: number, view: number) {
      screen.animated.set(view, () => valueOf(tag))
      screen.hasMoved = true
    },
    queueAndExecuteBatchedOperations: undefined,
    setAnimatedNodeValue: setValue,
    startAnimatingNode(_id: number, tag: number, { toValue }: Props, onEnd: (result: object) => void) {
      setValue(tag, toValue)
      setTimeout(() => onEnd({ finished: true, value: toValue }), 16)
    },
  })
  return { NativeAnimatedModule: driver, NativeAnimatedTurboModule: driver }
}) satisfies Fake
