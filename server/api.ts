import { createHash, timingSafeEqual } from 'node:crypto'

import { Hono } from 'hono'
import { bodyLimit } from 'hono/body-limit'
import { cors } from 'hono/cors'

/** Room for the largest honest request, a debug upload of many years of records. */
export const MAX_BODY_BYTES = 32 * 1024 * 1024

type Params = Partial<Record<string, string>>

interface Endpoint {
  signed: boolean
  /** Answers the envelope's data, or throws a `Refusal`. */
  answer(params: Params): unknown
}

export type Endpoints = Record<string, Endpoint>

/** A failure that the caller is told about. Its status is also the envelope's code. */
export class Refusal extends Error {
  readonly status: 400 | 401 | 404 | 413 | 500

  constructor(status: Refusal['status'], message: string) {
    super(message)
    this.status = status
  }
}

/** Form bodies in, envelopes out. */
export function createApi(endpoints: Endpoints, signKey: string): Hono {
  const api = new Hono()

  // With hot reload the page comes from the bundler's port, not from ours.
  api.use(cors({ origin: (origin) => (/^http:\/\/(localhost|127\.0\.0\.1):\d+$/.test(origin) ? origin : null) }))
  api.use(bodyLimit({ maxSize: MAX_BODY_BYTES, onError: () => refuse(413, 'request too large') }))

  api.post('/:name', async (context) => {
    const name = context.req.param('name')
    const endpoint = Object.hasOwn(endpoints, name) ? endpoints[name] : undefined
    const params: Params = Object.fromEntries(new URLSearchParams(await context.req.text()))
    // A signature that nobody asked for is checked too: a client with the wrong key hears of it at its first call.
    if ((endpoint?.signed || 'sign' in params) && !isSigned(params, signKey)) refuse(401, 'invalid sign')
    if (!endpoint) refuse(404, 'unknown endpoint')
    return context.json({ code: 0, msg: '', data: (await endpoint.answer(params)) ?? null })
  })
  api.all('*', () => refuse(404, 'unknown endpoint'))

  api.onError((error, context) => {
    if (!(error instanceof Refusal)) console.error(error)
    const { status, message } = error instanceof Refusal ? error : new Refusal(500, 'server error')
    return context.json({ code: status, msg: message, data: null }, status)
  })
  return api
}

function refuse(status: Refusal['status'], message: string): never {
  throw new Refusal(status, message)
}

/** Shares no code with the application's signing, so that a mistake in one of them shows. */
function isSigned({ sign = '', ...params }: Params, signKey: string): boolean {
  const pairs = Object.keys(params)
    .sort()
    .map((name) => `${name}=${params[name]}`)
  const expected = createHash('md5').update(pairs.join('&')).update(signKey).digest()
  return /^[0-9a-f]{32}$/.test(sign) && timingSafeEqual(Buffer.from(sign, 'hex'), expected)
}
