/** SVG content in a box of points. */
export type Drawing = { width: number; height: number; body: string }

export type PictureTree = { [key: string]: Drawing | PictureTree }

/**
 * A group may itself have a key named body, so the test is for a string.
 */
export const isDrawing = (node: Drawing | PictureTree): node is Drawing => typeof node.body === 'string'

/**
 * Only the outer size grows: 60 points at density 3 become 180 pixels.
 */
export const toSvg = ({ width, height, body }: Drawing, density: number) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width * density}" height="${height * density}" ` +
  `viewBox="0 0 ${width} ${height}">${body}</svg>`
