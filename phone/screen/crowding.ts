import type { Screen } from './Screen'
import { setText } from './text'
import { ancestorsOf, flatten, isControl, isDrawing, isInReach, isScroller, isText, textOf, type View } from './View'

/** Texts may overlap by this much: letters do not fill their lines. */
const TOLERANCE = { width: 3, height: 5 }

const clips = (view: View) => isScroller(view) || ['hidden', 'scroll'].includes(view.props.overflow)
const layerOf = (view: View) => ancestorsOf(view).find(clips)
const nameOf = (view: View) => JSON.stringify(textOf(view).slice(0, 30))

/** By how much the views around a text shrink it. */
const scaleOf = (view: View): number =>
  ancestorsOf(view)
    .flatMap(({ props }) => (Array.isArray(props.transform) ? props.transform : []))
    .reduce((all, { scale = 1 }) => all * scale, 1)

/** Where the lines of a text are drawn: around the middle of its box, also when that is too small for them. */
function inkOf(view: View) {
  const { frame } = view
  const text = setText(view, frame.width)
  const [width, height] = [text.width * scaleOf(view), text.height * scaleOf(view)]
  const share = { center: 0.5, right: 1 }[String(view.props.textAlign)] ?? 0
  return { x: frame.x + share * (frame.width - width), y: frame.y + (frame.height - height) / 2, width, height }
}

/** Larger letters may cost a word its end. */
const EVERYDAY_LETTERS = 1.3

/** A text that has lost its end or broken within a word, though the whole of it would fit into the window. */
function findSqueeze(view: View, { display }: Screen): string[] {
  const { isWhole, widthOf } = setText(view, view.frame.width)
  const needed = widthOf(textOf(view))
  if (isWhole || needed > display.width || display.fontScale > EVERYDAY_LETTERS) return []
  return [`${nameOf(view)} is squeezed: ${Math.round(view.frame.width)} wide instead of ${Math.round(needed)}`]
}

const hasBackground = ({ props }: View) => typeof props.backgroundColor === 'number' && props.backgroundColor >>> 24 > 0

/** A text that stands out above and below the button that it labels. */
function findOverflow(view: View): string[] {
  const button = ancestorsOf(view).find(isControl)
  const { height } = inkOf(view)
  if (!button || !hasBackground(button) || height <= button.frame.height + TOLERANCE.height) return []
  return [`${nameOf(view)} is higher than its button`]
}

/** Texts that have run into one another, or out of the box that shows them. */
export function findCrowding(screen: Screen): string[] {
  const texts = flatten(screen.root, (view) => isInReach(view) && !isDrawing(view))
    .filter((view) => isText(view) && textOf(view).trim() !== '')
    .map((view) => ({ view, layer: layerOf(view), ...inkOf(view) }))
  return texts.flatMap((one, index) => {
    const over = texts
      .slice(index + 1)
      .filter(
        (other) =>
          other.layer?.tag === one.layer?.tag &&
          !ancestorsOf(other.view).includes(one.view) &&
          Math.min(one.x + one.width, other.x + other.width) - Math.max(one.x, other.x) > TOLERANCE.width &&
          Math.min(one.y + one.height, other.y + other.height) - Math.max(one.y, other.y) > TOLERANCE.height,
      )
    const box = one.layer && !isScroller(one.layer) ? one.layer.frame : one
    const isCut = one.y < box.y - TOLERANCE.height || one.y + one.height > box.y + box.height + TOLERANCE.height
    return [
      ...over.map((other) => `${nameOf(one.view)} and ${nameOf(other.view)} run into one another`),
      ...findSqueeze(one.view, screen),
      ...findOverflow(one.view),
      ...(isCut ? [`${nameOf(one.view)} is cut off`] : []),
    ]
  })
}
