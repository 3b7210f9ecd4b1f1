/** Undefined for what is no JSON. The parser's error is dropped: its message quotes the text, which may be hers. */
export function parseJson(text: unknown): unknown {
  try {
    return JSON.parse(String(text))
  } catch {
    return undefined
  }
}
