/** A page of the file is broken. Unlike a full disk, that does not pass, and no second try helps. */
export function isDamage(error: unknown): boolean {
  return String(error).includes('disk image is malformed')
}
