/** If a font lacks a character, a phone draws it in its own font. */
export const withFallbackFaces = (family: string): string => family

/** A text input has one font for all that she types. A phone draws Chinese in its own font. */
export const toInputFaces = (latin: string, _main: string): string => latin
