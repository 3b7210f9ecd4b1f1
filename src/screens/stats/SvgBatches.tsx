import { Path, Text } from 'react-native-svg'

import { getLatinFace } from '@/framework/ui/text/VeltoText'
import type { FontStyle } from '@/resources/fonts'

import { getNumeralWidth, mergeShapes, type Numeral, type Shape } from './shapes'

/** In parts of the font size. */
const DIGIT_HEIGHT = 0.7

/** Any number of shapes, as one path for each colour. */
export function Shapes({ shapes }: { shapes: readonly Shape[] }) {
  return mergeShapes(shapes).map(({ path, fill = 'none', stroke }, index) => (
    <Path
      key={index}
      d={path}
      fill={fill}
      {...(stroke ? { stroke, strokeLinecap: 'round', strokeLinejoin: 'round' } : {})}
    />
  ))
}

/** Any number of numerals, as one text in which every digit has its own place. */
export function Numerals({ numerals, font }: { numerals: readonly Numeral[]; font: FontStyle }) {
  const { fontSize = 10, color } = font
  const digits = numerals.flatMap(({ value, x, y }) => {
    const text = `${value}`
    const left = x - getNumeralWidth(text, fontSize) / 2
    return text.split('').map((digit, index) => ({
      digit,
      x: left + getNumeralWidth(text.slice(0, index), fontSize),
      y: y + (DIGIT_HEIGHT * fontSize) / 2,
    }))
  })
  if (!digits.length) return null
  return (
    <Text
      x={digits.map(({ x }) => x.toFixed(1)).join(' ')}
      y={digits.map(({ y }) => y.toFixed(1)).join(' ')}
      fill={color}
      fontSize={fontSize}
      fontFamily={getLatinFace(font).fontFamily}
      fontWeight={font.fontWeight}
    >
      {digits.map(({ digit }) => digit).join('')}
    </Text>
  )
}
