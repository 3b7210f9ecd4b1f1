export const MAX_CODE_LENGTH = 8

/** She may paste the whole invitation that her friend has sent. The code stands behind its last colon. */
export function readCode(text: string): string {
  const [last = ''] = /[^:：]*$/.exec(text) ?? []
  return last.replace(/\s/g, '').slice(0, MAX_CODE_LENGTH)
}
