import type { MiddlewareHandler } from 'hono'

const OWN_HOST = /^(localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/i
/** The Android emulator's address for the machine that it runs on. */
const EMULATOR_HOST = /^10\.0\.2\.2(:\d+)?$/

export function isOwnOrigin(origin: string): boolean {
  return origin.startsWith('http://') && OWN_HOST.test(origin.slice('http://'.length))
}

/**
 * Listening on loopback is not enough: any page in the developer's browser can post a form here (its `Origin` tells),
 * or point a name of its own at this machine and read the answers too (its `Host` tells).
 */
export const thisMachineOnly: MiddlewareHandler = async (context, next) => {
  const host = context.req.header('Host') ?? new URL(context.req.url).host
  const origin = context.req.header('Origin')
  const isOwnHost = OWN_HOST.test(host) || EMULATOR_HOST.test(host)
  if (isOwnHost && (origin === undefined || isOwnOrigin(origin))) return next()
  return context.json({ code: 403, msg: `foreign ${isOwnHost ? 'Origin' : 'Host'}`, data: null }, 403)
}
