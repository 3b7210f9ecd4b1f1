/** Left to itself, a browser draws what a face lacks in a face with serifs. For "-Whole" see `wholeFaces`. */
export const withFallbackFaces = (family: string): string =>
  family.includes(',') ? family : `${family}, ${family}-Whole, system-ui, sans-serif`

export const toInputFaces = (latin: string, main: string): string => `${latin}, ${withFallbackFaces(main)}`
