import { useEffect, useRef } from 'react'

import { screenReader } from '@/platform/screen-reader'

/** Lets the screen reader say a text when it appears or changes. With `onlyChanges`, the first text is not said. */
export function useAnnouncement(text: string | undefined, { onlyChanges = false, isInFront = true } = {}): void {
  const last = useRef(onlyChanges ? text : undefined)
  useEffect(() => {
    if (text && text !== last.current && isInFront) screenReader.announce(text)
    last.current = text
  }, [text, isInFront])
}
