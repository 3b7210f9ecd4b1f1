/*
 * Turns a tree of shadow nodes into a tree of views with boxes. Letters are first enlarged by the
 * font scale; then a Yoga tree of the same shape is built, calculated once, read back and freed.
 * Texts, fields and drawings are leaves to Yoga, so their children get empty boxes. Frames stay at
 * `NOWHERE` here, as only boxes within the parent are known.
 */
import Yoga, { Errata, MeasureMode, type Node } from 'yoga-layout'

import type { Display } from './Screen'
import { setText } from './text'
import { isDrawing, isField, isText, type View } from './View'
import type { ShadowNode } from './ViewTree'
import { applyStyle } from './yogaStyle'

// As React Native sets it up.
const config = Yoga.Config.create()
config.setErrata(Errata.All)
// Yoga rounds positions and sizes to thirds of a point.
config.setPointScaleFactor(3)

const isLeaf = (node: ShadowNode) => isText(node) || isField(node) || isDrawing(node)
const NOWHERE = { x: 0, y: 0, width: 0, height: 0 }

type Letters = Pick<Display, 'os' | 'fontScale'>

/** Gives each text the size in which the phone draws it. */
function enlarge(node: ShadowNode, letters: Letters): ShadowNode {
  if (!isText(node) && !isField(node)) {
    return isDrawing(node) ? node : { ...node, children: node.children.map((child) => enlarge(child, letters)) }
  }
  const { fontSize = 14, lineHeight, allowFontScaling = true, maxFontSizeMultiplier } = node.props
  const { os, fontScale } = letters
  // At a font scale of 2 with a limit of 1.5, letters of 14 become 21. A limit of 0, or none, does
  // not bind.
  const by = allowFontScaling ? Math.min(fontScale, maxFontSizeMultiplier || Infinity) : 1
  // On Android the limit holds for the letters of a text view, but not for its lines.
  const linesBy = os === 'android' && allowFontScaling && isText(node) ? fontScale : by
  // A missing `lineHeight` stays missing, so that `setText` derives the step from the enlarged
  // letters.
  return { ...node, props: { ...node.props, fontSize: fontSize * by, lineHeight: lineHeight && lineHeight * linesBy } }
}

/** Gives every view its box, as the phones' own layout engine does. */
export function layOut(given: ShadowNode, letters: Letters, complain: (problem: string) => void): View {
  const root = letters.fontScale === 1 ? given : enlarge(given, letters)

  function build(node: ShadowNode): Node {
    const yoga = Yoga.Node.create(config)
    for (const key in node.props) {
      try {
        applyStyle(yoga, key, node.props[key])
      } catch (error) {
        complain(`The style "${key}" of a ${node.type}: ${String(error)}`)
      }
    }
    if (isText(node) || isField(node)) {
      // With no width imposed, Infinity keeps each paragraph on one line, and Yoga learns its
      // natural width.
      yoga.setMeasureFunc((width, mode) => setText(node, mode === MeasureMode.Undefined ? Infinity : width))
    }
    // Yoga refuses children on a node that measures itself.
    if (!isLeaf(node)) node.children.forEach((child, index) => yoga.insertChild(build(child), index))
    return yoga
  }

  const yoga = build(root)
  yoga.calculateLayout(undefined, undefined)
  // The boxes must be read before the Yoga nodes are freed.
  const view = read(root, yoga, undefined)
  yoga.freeRecursive()
  return view
}

function read(node: ShadowNode, yoga: Node | undefined, parent: View | undefined): View {
  const { left, top, width, height } = yoga?.getComputedLayout() ?? {}
  const box = { x: left || 0, y: top || 0, width: width || 0, height: height || 0 }
  const view: View = { ...node, parent, children: [], box, frame: NOWHERE }
  view.children = node.children.map((child, index) =>
    read(child, isLeaf(node) ? undefined : yoga?.getChild(index), view),
  )
  return view
}
