/*
 * Holds the colours as '#' and six hex digits, and calculates with them. Blending two colours
 * splits them into numbers and joins the result up again, and greying a finished drawing does this
 * for each colour found in its SVG text. Both depend on the six-digit form, so a colour written in
 * another way cannot be blended and is passed over when greying.
 */
import type { Drawing } from './drawing.ts'

/** A hue from its faintest tint to its full strength. */
export type Hue = { pale: string; light: string; soft: string; main: string; deep: string }

export const pink: Hue = { pale: '#FFEBF1', light: '#FFCCDD', soft: '#FFA8C5', main: '#FF6699', deep: '#FF4281' }
export const red: Hue = { pale: '#FFF0F0', light: '#FFDBDB', soft: '#FFABAB', main: '#FB7676', deep: '#E56666' }
export const yellow: Hue = { pale: '#FFF3DA', light: '#FEE6C3', soft: '#FFD27A', main: '#F5AE31', deep: '#F2993F' }
export const green: Hue = { pale: '#E2F6F3', light: '#B9E4E3', soft: '#9DD3D9', main: '#41ACB0', deep: '#3C9795' }
export const blue: Hue = { pale: '#E6F2FE', light: '#BFDBF3', soft: '#A8CDF0', main: '#5693CC', deep: '#357CBE' }
export const purple: Hue = { pale: '#F1EBFC', light: '#DDCFF5', soft: '#C4ABEB', main: '#9E71D3', deep: '#676AC2' }
export const gray: Hue = { pale: '#EAEFF5', light: '#DCE3EC', soft: '#C2D2E2', main: '#AAB6C9', deep: '#8293AE' }
export const leaf: Hue = { pale: '#EAF7E6', light: '#BFE6B8', soft: '#93D49B', main: '#62BC87', deep: '#3F9F78' }
export const brown: Hue = { pale: '#FAF0E4', light: '#EFD5B5', soft: '#D9AC80', main: '#B9855A', deep: '#8E6143' }

export const white = '#FFFFFF'
export const ink = '#3C485B'
export const slate = '#566881'
export const skin = '#FFD9BF'
export const skinShade = '#F0B494'
export const hair = '#6B4F55'

/**
 * Reads two digits at places 1, 3 and 5: '#FF6699' gives 255, 102 and 153. A short form such as
 * '#FFF' ends in NaN.
 */
const channels = (color: string) => [1, 3, 5].map((at) => parseInt(color.slice(at, at + 2), 16))

/** The colour that lies `share` of the way from one colour to another. */
export function mix(from: string, to: string, share: number) {
  const target = channels(to)
  const mixed = channels(from).map((value, index) => Math.round(value + ((target[index] ?? 0) - value) * share))
  // Padding keeps two digits for each channel: 5 has to become '05', or the colour would be too
  // short to read again.
  return `#${mixed.map((value) => value.toString(16).padStart(2, '0')).join('')}`
}

/** The same drawing in the bluish grey of everything that is not chosen. */
export function grayed(picture: Drawing): Drawing {
  // The quotes on both sides limit the match to whole attribute values, so references such as
  // url(#…) to gradients and clips stay intact.
  const body = picture.body.replaceAll(/(?<=")#[0-9a-f]{6}(?=")/gi, (color) => {
    const [r = 0, g = 0, b = 0] = channels(color)
    const lightness = (0.3 * r + 0.59 * g + 0.11 * b) / 255
    // Black becomes gray.deep and white stays white. The power keeps middle tones dark: a
    // lightness of 0.5 goes only about 0.16 of the way to white.
    return mix(gray.deep, white, lightness ** 2.6)
  })
  return { ...picture, body }
}
