/** Far more than the largest honest answer, a backup of many years. */
const MAX_BYTES = 32 * 1024 * 1024

/** The whole answer as text. An endless answer fails before it fills the phone's memory. */
export async function readText(response: Response): Promise<string> {
  // Not every phone's script engine can read the pieces.
  if (!response.body || typeof TextDecoder === 'undefined') return response.text()

  const reader = response.body.getReader()
  const pieces: Uint8Array[] = []
  let length = 0
  for (;;) {
    const { done, value } = await reader.read()
    if (done) break
    pieces.push(value)
    length += value.length
    if (length > MAX_BYTES) throw new Error('oversized answer')
  }

  const bytes = new Uint8Array(length)
  let place = 0
  for (const piece of pieces) {
    bytes.set(piece, place)
    place += piece.length
  }
  return new TextDecoder().decode(bytes)
}
