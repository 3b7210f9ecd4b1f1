/*
 * Carries style properties over to a Yoga node through a table of setters. Sizes, flex and
 * keywords are written out in the table, and a loop adds the properties that exist once per edge
 * when the module loads. `applyStyle` looks a property up and passes over those that are not in
 * the table. Values that Yoga cannot take throw, which `layOut` reports as a complaint.
 */
import {
  Align,
  BoxSizing,
  Display,
  Edge,
  FlexDirection,
  Gutter,
  Justify,
  type Node,
  Overflow,
  PositionType,
  Wrap,
} from 'yoga-layout'

/**
 * With `never`, setters for different kinds of value fit into one table; `applyStyle` has to cast
 * in return.
 */
type Setter = (node: Node, value: never) => void
type Length = number | `${number}%`

/** Yoga names "space-between" SpaceBetween. */
function named<T>(choices: Record<string, T | string>, value: string): T {
  // "row-reverse" becomes "RowReverse". "nowrap" has no hyphen to mark its second word, so it gets
  // one first and ends as "NoWrap".
  const name = value.replace('nowrap', 'no-wrap').replace(/(?:^|-)(.)/g, (_, letter: string) => letter.toUpperCase())
  if (!(name in choices)) throw new Error(`no such value as "${value}"`)
  return choices[name] as T
}

const SETTERS: Record<string, Setter> = {
  width: (node, value) => node.setWidth(value),
  height: (node, value) => node.setHeight(value),
  minWidth: (node, value) => node.setMinWidth(value),
  minHeight: (node, value) => node.setMinHeight(value),
  maxWidth: (node, value) => node.setMaxWidth(value),
  maxHeight: (node, value) => node.setMaxHeight(value),
  aspectRatio: (node, value) => node.setAspectRatio(value),
  flex: (node, value) => node.setFlex(value),
  flexGrow: (node, value) => node.setFlexGrow(value),
  flexShrink: (node, value) => node.setFlexShrink(value),
  flexBasis: (node, value) => node.setFlexBasis(value),
  flexDirection: (node, value) => node.setFlexDirection(named(FlexDirection, value)),
  flexWrap: (node, value) => node.setFlexWrap(named(Wrap, value)),
  alignItems: (node, value) => node.setAlignItems(named(Align, value)),
  alignSelf: (node, value) => node.setAlignSelf(named(Align, value)),
  alignContent: (node, value) => node.setAlignContent(named(Align, value)),
  justifyContent: (node, value) => node.setJustifyContent(named(Justify, value)),
  position: (node, value) => node.setPositionType(named(PositionType, value)),
  display: (node, value) => node.setDisplay(named(Display, value)),
  overflow: (node, value) => node.setOverflow(named(Overflow, value)),
  boxSizing: (node, value) => node.setBoxSizing(named(BoxSizing, value)),
  gap: (node, value) => node.setGap(Gutter.All, value),
  rowGap: (node, value) => node.setGap(Gutter.Row, value),
  columnGap: (node, value) => node.setGap(Gutter.Column, value),
}

const { All, Left, Right, Top, Bottom, Start, End, Horizontal, Vertical } = Edge
const EDGES = {
  '': All,
  Left,
  Right,
  Top,
  Bottom,
  Start,
  End,
  Horizontal,
  Vertical,
  Inline: Horizontal,
  Block: Vertical,
}
// The empty name yields `margin`, `padding`, `borderWidth` and `inset`, which set all edges at
// once.
for (const [name, edge] of Object.entries(EDGES)) {
  SETTERS[`margin${name}`] = (node, value) => node.setMargin(edge, value)
  SETTERS[`padding${name}`] = (node, value) => node.setPadding(edge, value)
  SETTERS[`border${name}Width`] = (node, value) => node.setBorder(edge, value)
  SETTERS[`inset${name}`] = (node, value: Length) => node.setPosition(edge, value)
  // Yoga numbers the single edges up to End, and Horizontal, Vertical and All after it. So `left`
  // or `start` works like `insetLeft` or `insetStart`, while no property called `horizontal`
  // arises.
  if (edge <= End) SETTERS[name.toLowerCase()] = SETTERS[`inset${name}`]!
}

/** Hands one property to Yoga, if it is one of layout. Throws on a value that only a browser knows. */
export function applyStyle(node: Node, key: string, value: unknown): void {
  // Nodes also carry properties that have nothing to do with layout, so an unknown key is no
  // error.
  if (value === null || value === undefined || !Object.hasOwn(SETTERS, key)) return
  // Finds a digit that does not lead up to a closing percent sign. "50%" and "auto" pass; "12px",
  // "1.5rem" and even "12" throw, since plain lengths must be numbers.
  if (typeof value === 'string' && /\d(?![\d.]*%$)/.test(value)) throw new Error(`no such length as "${value}"`)
  SETTERS[key]!(node, value as never)
}
