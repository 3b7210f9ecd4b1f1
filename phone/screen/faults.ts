import { findCrowding } from './crowding'
import type { Screen } from './Screen'
import {
  ancestorsOf,
  describe,
  flatten,
  givenProps,
  isControl,
  isDrawing,
  isDrawn,
  isField,
  isInReach,
  isScroller,
  isText,
  nameOf,
  roleOf,
  shiftOf,
  textOf,
  type View,
} from './View'

/** At least this much of a control must be free for a thumb, unless the control is smaller. */
const THUMB = 32

/** The faults of the present screen that a browser forgives and a phone does not. */
export function findFaults(screen: Screen, knownStyles: object): string[] {
  const inReach = flatten(screen.root, isInReach)
  const headers = inReach.filter((view) => view.props.testID === 'header' && !ancestorsOf(view).some(isScroller))
  return [
    ...flatten(screen.root, (view) => !view.parent || !isDrawing(view.parent)).flatMap((view) => [
      ...strayText(view),
      ...strangeStyles(view, knownStyles),
      ...lostName(view),
    ]),
    ...flatten(screen.root, isDrawn).flatMap(withoutSize),
    ...inReach.flatMap(silent),
    ...flatten(screen.root, isDrawn).filter(isField).flatMap(lowField),
    ...findCrowding(screen),
    ...inReach.filter(isControl).flatMap((control) => [...nameless(control), ...outOfReach(control, headers, screen)]),
  ]
}

function strayText(view: View): string[] {
  if (view.type !== 'RCTRawText' || view.parent?.type.includes('Text')) return []
  return [`The text "${textOf(view)}" stands outside a text view`]
}

function strangeStyles(view: View, known: object): string[] {
  const style: Record<string, unknown> = Object.assign({}, ...[givenProps(view).style].flat(Infinity))
  return Object.entries(style).flatMap(([key, value]) => {
    if (value === undefined || value === null) return []
    // The stack's cards carry this one for the browser.
    if (key === 'visibility' && style.display && view.props.collapsable === false) return []
    if (!(key in known)) return [`React Native does not know the style "${key}" of ${describe(view)}`]
    const isLost = /^(c|backgroundC|borderC)olor$/.test(key) && !isDrawing(view) && typeof view.props[key] !== 'number'
    return isLost ? [`React Native cannot read the ${key} ${JSON.stringify(value)} of ${describe(view)}`] : []
  })
}

/** `View`, `Text`, `Image` and `TextInput` translate this property. Other native views, such as `ScrollView`, ignore it. */
function lostName({ props, type }: View): string[] {
  const name = props['aria-label']
  return name && !props.accessibilityLabel ? [`${type} ignores the aria-label "${name}": use accessibilityLabel`] : []
}

const isPage = ({ type }: View) => type === 'RNCWebView'

/** VoiceOver passes over a picture, or an empty view, that is not marked as accessible, whatever its name is. */
function silent(view: View): string[] {
  const isHeard = (each: View) => each.props.accessible === true || isText(each) || isField(each) || isPage(each)
  const isNamed = Boolean(view.props.accessibilityLabel)
  if (!isNamed || isHeard(view) || ancestorsOf(view).some(isHeard) || flatten(view).some(isHeard)) return []
  return [`VoiceOver does not read ${describe(view)}, which is not accessible`]
}

const isContent = (view: View) => isControl(view) || (isText(view) && textOf(view).trim() !== '')
const isInFlow = (view: View) => isDrawn(view) && view.props.position !== 'absolute'

function withoutSize(view: View): string[] {
  const { width, height } = view.box
  if ((width >= 1 && height >= 1) || view.props.display === 'contents') return []
  if (ancestorsOf(view).some((above) => isText(above) || isDrawing(above))) return []
  // A view that was given the size 0 is an anchor, or is folded away.
  if (!isContent(view) && (view.props.width === 0 || view.props.height === 0)) return []
  const content = isContent(view) ? view : view.children.flatMap((child) => flatten(child, isInFlow)).find(isContent)
  if (!content) return []
  return [`${content === view ? '' : 'A view around '}${describe(content)} has no size: ${width} × ${height}`]
}

/** `findCrowding` sees texts without room, but not what she has yet to type. */
function lowField(view: View): string[] {
  const [{ fontSize }, { height }] = [view.props, view.box]
  return fontSize > height ? [`${describe(view)} is lower than its letters: ${height} instead of ${fontSize}`] : []
}

/** A screen reader would say no more than "button". */
const nameless = (control: View) =>
  nameOf(control).trim() ? [] : [`A ${roleOf(control) ?? control.type} has no name for screen readers`]

const layerOf = (view: View) =>
  ancestorsOf(view).find((above) => roleOf(above) === 'dialog' || above.type === 'RNSScreen')

function outOfReach(control: View, headers: View[], screen: Screen): string[] {
  const above = ancestorsOf(control)
  // What a finger drags into place, such as a wheel or a drawer, may rest anywhere.
  if ([control, ...above].some((view) => shiftOf(view).y !== 0)) return []

  const header = headers.find((each) => layerOf(each) === layerOf(control) && !above.includes(each))
  const { height, insets } = screen.display
  const top = Math.max(insets.top, header ? header.frame.y + header.frame.height : 0)
  const bottom = height - insets.bottom

  let [highest, lowest] = [control.frame.y, control.frame.y]
  for (const scroller of above.filter(isScroller)) {
    highest -= screen.rangeOf(scroller).y - screen.offsetOf(scroller).y
    lowest += screen.offsetOf(scroller).y
  }
  const size = control.frame.height
  const needed = Math.min(THUMB, 0.75 * size)
  if (lowest + size - top < needed) return [`${describe(control)} lies under the ${header ? 'header' : 'status bar'}`]
  if (bottom - highest < needed) return [`${describe(control)} lies under the navigation bar, or below it`]
  return []
}
