/** If a font lacks a character, a phone draws it in its own font. */
export const withFallbackFaces = (family: string): string => family

/** A text input has one face for all that she types. Chinese is drawn in the phone's own. */
export const toInputFaces = (latin: string, _main: string): string => latin
