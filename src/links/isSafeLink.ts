/** These run code, or read what is on the phone. */
const REFUSED_SCHEMES = ['javascript', 'vbscript', 'data', 'blob', 'file', 'content', 'intent']

/**
 * Many links come from the server. The scheme must stand at the very start and in one piece, because a browser skips
 * blanks before it and line breaks within it.
 */
export function isSafeLink(url: string): boolean {
  const scheme = /^([a-z][a-z\d+.-]*):/i.exec(url)?.[1]
  return scheme !== undefined && !REFUSED_SCHEMES.includes(scheme.toLowerCase())
}
