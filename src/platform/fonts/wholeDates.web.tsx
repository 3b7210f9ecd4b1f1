import type { ReactNode } from 'react'
import { Text, type TextStyle } from 'react-native'

const DATE = /(\d{4}-\d\d-\d\d)/

// React Native has no such style, so its types do not know it.
const UNBROKEN = { whiteSpace: 'nowrap' } as TextStyle

/** A browser may end a line after either hyphen of "2026-03-07". */
export function keepDatesWhole(text: ReactNode): ReactNode {
  if (typeof text !== 'string') return text
  const pieces = text.split(DATE)
  if (pieces.length === 1) return text
  return pieces.map((piece, place) =>
    DATE.test(piece) ? (
      <Text key={place} style={UNBROKEN}>
        {piece}
      </Text>
    ) : (
      piece
    ),
  )
}
