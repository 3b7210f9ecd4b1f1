import { useRef } from 'react'

/** The press handler of a hidden entry. The taps need not follow each other closely. */
export function useEverySixthTap(action: () => void): () => void {
  const taps = useRef(0)
  return () => {
    taps.current += 1
    if (taps.current % 6 === 0) action()
  }
}
