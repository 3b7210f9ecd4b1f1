/** If a font lacks a character, a browser would draw it in a font with serifs. For "-Whole" see `wholeFaces`. */
export const withFallbackFaces = (family: string): string =>
  family.includes(',') ? family : `${family}, ${family}-Whole, system-ui, sans-serif`

export const toInputFaces = (latin: string, main: string): string => `${latin}, ${withFallbackFaces(main)}`
