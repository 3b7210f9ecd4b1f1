/*
 * Answers questions about layout from the frames that the screen has worked out. Each call looks
 * the node up anew, so the figures follow the current layout. Results go to a callback, except for
 * `getBoundingClientRect`, which returns them.
 */
import { type Fake, quiet } from '../native/Fake'
import type { ShadowNode } from '../screen/ViewTree'

type Answer = (...figures: number[]) => void

/** Tells a component the size and place of its views, and gives events the path on which they bubble. */
export default (({ screen }) => {
  // A node that is not on the screen measures zero instead of failing.
  const frameOf = (node: ShadowNode) => screen.find(node)?.frame ?? { x: 0, y: 0, width: 0, height: 0 }
  // A view at 30, 50 measured from one at 10, 20 gives 20, 30.
  function measure(node: ShadowNode, from = { x: 0, y: 0 }) {
    const { x, y, width, height } = frameOf(node)
    return [x - from.x, y - from.y, width, height]
  }
  return {
    NativeDOMCxx: quiet({
      linkRootNode: () => ({}),
      getChildNodes: () => [],
      // A view directly below the root has no grandparent, so it gets null and the path ends
      // there.
      getParentNode: (node: ShadowNode) =>
        screen.find(node)?.parent?.parent ? screen.find(node)?.parent?.fiber : null,
      isConnected: (node: ShadowNode) => screen.find(node) !== undefined,
      getBoundingClientRect: (node: ShadowNode) => measure(node),
      measureInWindow: (node: ShadowNode, answer: Answer) => answer(...measure(node)),
      measureLayout: (node: ShadowNode, within: ShadowNode, _fail: unknown, answer: Answer) =>
        answer(...measure(node, frameOf(within))),
      measure(node: ShadowNode, answer: Answer) {
        const { x, y, width, height } = frameOf(node)
        answer(0, 0, width, height, x, y)
      },
    }),
  }
}) satisfies Fake
