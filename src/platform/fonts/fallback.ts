/** A phone draws what a face lacks in its own face, unasked. */
export const withFallbackFaces = (family: string): string => family

/** A text input has one face for all that she types. Chinese is drawn in the phone's own. */
export const toInputFaces = (latin: string, _main: string): string => latin
