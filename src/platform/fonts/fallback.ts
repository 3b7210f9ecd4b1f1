/** A phone draws what a face lacks in its own face, unasked. */
export const withFallbackFaces = (family: string): string => family
