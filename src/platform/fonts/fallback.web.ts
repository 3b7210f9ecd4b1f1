/** Left to itself, a browser draws what a face lacks in a face with serifs. */
export const withFallbackFaces = (family: string): string =>
  family.includes(',') ? family : `${family}, system-ui, sans-serif`
