/*
 * Draws the laid-out views as one SVG string, which sharp turns into an image file. `draw` goes
 * down the tree from back to front and hands texts, pictures and drawings to helpers of their own.
 * Frames count from the window, so nothing has to be moved along with its parent; only the shapes
 * of a drawing keep to the coordinates of their view box. The list of picture files is shared by
 * all calls.
 */
import { globSync, mkdirSync, readFileSync } from 'node:fs'
import { dirname } from 'node:path'

import sharp from 'sharp'

import type { Screen } from './Screen'
import { setText } from './text'
import { inPaintOrder, isDrawing, isDrawn, isField, isText, type View } from './View'

/** Draws the screen roughly, to be looked at: no shadows, no turning, and the machine's own font. */
export async function savePicture(screen: Screen, file: string): Promise<void> {
  const { width, height, insets } = screen.display
  const bar = (y: number, size: number) => `<rect y="${y}" width="${width}" height="${size}" fill="#0003"/>`
  const content = draw(screen.root) + bar(0, insets.top) + bar(height - insets.bottom, insets.bottom)
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">${content}</svg>`
  mkdirSync(dirname(file), { recursive: true })
  await sharp(Buffer.from(svg), { unlimited: true }).flatten({ background: '#FFF' }).toFile(file)
}

/**
 * Takes alpha from the highest byte: 0x80FF0000 gives red at 128/255, about half. The unsigned
 * shift keeps alpha between 0 and 255 for negative numbers too. What is not a number is not
 * painted.
 */
const colour = (argb: unknown) =>
  typeof argb === 'number'
    ? `rgba(${(argb >> 16) & 255},${(argb >> 8) & 255},${argb & 255},${(argb >>> 24) / 255})`
    : 'none'

function draw(view: View): string {
  if (!isDrawn(view)) return ''
  const { props, frame, tag } = view
  const place = `x="${frame.x}" y="${frame.y}" width="${frame.width}" height="${frame.height}"`
  // A missing radius parses to NaN and becomes 0. The cap at half of each side makes a pill of
  // large values: 999 on a view of 100 by 40 gives 20.
  const shape = `${place} rx="${Math.min(parseFloat(props.borderRadius ?? props.borderTopLeftRadius) || 0, frame.width / 2, frame.height / 2)}"`
  const border = `stroke="${colour(props.borderColor)}" stroke-width="${props.borderWidth ?? 0}"`
  let body = `<rect ${shape} fill="${colour(props.backgroundColor)}" ${border}/>`
  if (view.type.includes('Image')) body += drawImage(view, place)
  if (isText(view) || isField(view)) body += drawText(view)
  else if (isDrawing(view)) body += `<svg ${place} ${viewBoxOf(view)}>${view.children.map(drawShape).join('')}</svg>`
  else body += inPaintOrder(view).map(draw).join('')

  // The clip and the opacity sit on the group, so they hold for the view and all drawn within it.
  // The tag keeps the ids of different clips apart.
  const clips = ['hidden', 'scroll'].includes(props.overflow)
  const clip = clips ? `<clipPath id="c${tag}"><rect ${shape}/></clipPath>` : ''
  return `${clip}<g opacity="${props.opacity ?? 1}" ${clips ? `clip-path="url(#c${tag})"` : ''}>${body}</g>`
}

function drawText(view: View): string {
  const { frame, props } = view
  const { lines, size, step, height, widthOf } = setText(view, frame.width)
  const share = { center: 0.5, right: 1 }[String(props.textAlign)] ?? 0
  const style = `font-family="sans-serif" font-size="${size * 0.86}" fill="${colour(props.color ?? 0xff000000)}"`
  const drawLine = (line: string, index: number) => {
    const x = frame.x + share * (frame.width - widthOf(line))
    // SVG places text by its baseline, here a third of the letter size below the middle of the
    // line. For a frame at 100 that is 40 high, with two lines of 20 and letters of 14, the first
    // baseline is 100 + 0 + 10 + 4.62 = 114.62.
    const y = frame.y + (frame.height - height) / 2 + (index + 0.5) * step + 0.33 * size
    // Either of these signs would otherwise be read as markup; "&" becomes "&#38;".
    return `<text x="${x}" y="${y}" ${style}>${line.replace(/[<&]/g, (sign) => `&#${sign.charCodeAt(0)};`)}</text>`
  }
  return lines.map(drawLine).join('')
}

/** Android names a picture by its path in small letters, and iOS by its path in the bundle. */
const keyOf = (path: string) => path.toLowerCase().replace(/^.*generated|(@\dx)?\.png$|[^a-z\d]/g, '')
let pictures: Map<string, string> | undefined

function drawImage({ props }: View, place: string): string {
  pictures ??= new Map(globSync('src/resources/generated/**/*.png').map((file) => [keyOf(file), file]))
  const file = pictures.get(keyOf((props.source ?? props.src)?.[0]?.uri ?? ''))
  // A picture without a file leaves a grey box in its place.
  if (!file) return `<rect ${place} fill="#0002"/>`
  const fit = props.resizeMode === 'stretch' ? 'preserveAspectRatio="none"' : ''
  return `<image ${place} ${fit} href="data:image/png;base64,${readFileSync(file, 'base64')}"/>`
}

const viewBoxOf = ({ props: { minX, minY, vbWidth, vbHeight } }: View) =>
  vbWidth ? `viewBox="${minX} ${minY} ${vbWidth} ${vbHeight}"` : ''

const SHAPES = /^RNSVG(Path|Circle|Ellipse|Rect|Line|Group)$/
const GEOMETRY = ['d', 'cx', 'cy', 'r', 'rx', 'ry', 'x', 'y', 'x1', 'y1', 'x2', 'y2', 'width', 'height', 'opacity']

/**
 * The native type gives the SVG element: RNSVGPath becomes "path" and RNSVGGroup becomes "g".
 * Other types are left out together with their children.
 */
function drawShape({ type, props, children }: View): string {
  const name = SHAPES.exec(type)?.[1]?.toLowerCase().replace('group', 'g')
  if (!name) return ''
  const geometry = GEOMETRY.flatMap((key) => (props[key] === undefined ? [] : `${key}="${props[key]}"`)).join(' ')
  const paint = `fill="${colour(props.fill?.payload)}" fill-opacity="${props.fillOpacity ?? 1}" stroke="${colour(props.stroke?.payload)}" stroke-width="${props.strokeWidth ?? 1}"`
  const matrix = props.matrix ? `transform="matrix(${props.matrix})"` : ''
  return `<${name} ${geometry} ${paint} ${matrix}>${children.map(drawShape).join('')}</${name}>`
}
