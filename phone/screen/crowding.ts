import type { Screen } from './Screen'
import { setText } from './text'
import { ancestorsOf, flatten, isDrawing, isInReach, isScroller, isText, textOf, type View } from './View'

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
      ...(isCut ? [`${nameOf(one.view)} is cut off`] : []),
    ]
  })
}
