import { useEffect, useRef } from 'react'

import { screenReader } from '@/platform/screen-reader'

/** Has the screen reader say a text when it appears or changes. With `onlyChanges`, the one it begins with is no news. */
export function useAnnouncement(text: string | undefined, { onlyChanges = false, isInFront = true } = {}): void {
  const last = useRef(onlyChanges ? text : undefined)
  useEffect(() => {
    if (text && text !== last.current && isInFront) screenReader.announce(text)
    last.current = text
  }, [text, isInFront])
}
