import { createContext, type ReactNode, use } from 'react'
import { useWindowDimensions } from 'react-native'

const LetterScaleContext = createContext(1)

/** Follows the phone's setting for the size of letters. One for the whole window: a screen has hundreds of texts. */
export function LetterScale({ children }: { children: ReactNode }) {
  return <LetterScaleContext value={useWindowDimensions().fontScale}>{children}</LetterScaleContext>
}

/** By how much she has enlarged all letters in the phone's settings. */
export const useLetterScale = (): number => use(LetterScaleContext)
