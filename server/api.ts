import { createHash, timingSafeEqual } from 'node:crypto'

import { type Context, Hono } from 'hono'
import { cors } from 'hono/cors'

import type { Database } from './Database.ts'
import type { Params } from './params.ts'
import { Refusal, refuse } from './Refusal.ts'
import { isOwnOrigin, thisMachineOnly } from './thisMachine.ts'

export const API_PATH = '/api/tessamoor/'

/** Room for the largest honest request, a debug upload of many years of records. */
export const MAX_BODY_BYTES = 32 * 1024 * 1024
/** A form of a million parameters would keep the server busy for minutes. */
const MAX_PARAMS = 100

interface Endpoint {
  signed: boolean
  /** Answers the envelope's data. It runs in one transaction, so a refusal changes nothing. */
  answer(params: Params): object
}

export type Endpoints = Record<string, Endpoint>

/** Form bodies in, envelopes out. */
export function createApi(endpoints: Endpoints, database: Database, signKey: string): Hono {
  const api = new Hono()

  api.use(thisMachineOnly)
  // With hot reload the page comes from the bundler's port, not from ours.
  api.use(cors({ origin: (origin) => (isOwnOrigin(origin) ? origin : null) }))

  api.post(`${API_PATH}:name`, async (context) => {
    const name = context.req.param('name')
    const endpoint = Object.hasOwn(endpoints, name) ? endpoints[name] : undefined
    const params = readForm(await readBody(context))
    // A signature is checked even when the endpoint needs none. So a client with the wrong key learns of it at its
    // first call.
    if ((endpoint?.signed || 'sign' in params) && !isSigned(params, signKey)) refuse(401, 'invalid sign')
    if (!endpoint) refuse(404, 'unknown endpoint')
    return context.json({ code: 0, msg: '', data: database.transaction(() => endpoint.answer(params)) })
  })
  api.all('*', () => refuse(404, 'unknown endpoint'))

  api.onError((error, context) => {
    if (!(error instanceof Refusal)) console.error(error)
    const { status, message } = error instanceof Refusal ? error : new Refusal(500, 'server error')
    return context.json({ code: status, msg: message, data: null }, status)
  })
  return api
}

/** A large one is read to its end and dropped: with the connection closed in mid-upload, the sender would not hear why. */
async function readBody({ req }: Context): Promise<string> {
  const chunks: Uint8Array[] = []
  let size = 0
  for await (const chunk of req.raw.body ?? []) {
    size += chunk.length
    if (size <= MAX_BODY_BYTES) chunks.push(chunk)
  }
  return size <= MAX_BODY_BYTES ? Buffer.concat(chunks).toString() : refuse(413, 'request too large')
}

function readForm(body: string): Params {
  if (body.split('&', MAX_PARAMS + 1).length > MAX_PARAMS) refuse(400, 'too many parameters')
  return Object.fromEntries(new URLSearchParams(body))
}

/** Shares no code with the application's signing, so that a mistake in one of them shows. */
export function signatureOf(params: Params, signKey: string): string {
  const pairs = Object.keys(params)
    .sort()
    .map((name) => `${name}=${params[name]}`)
  return createHash('md5').update(pairs.join('&')).update(signKey).digest('hex')
}

function isSigned({ sign = '', ...params }: Params, signKey: string): boolean {
  return /^[0-9a-f]{32}$/.test(sign) && timingSafeEqual(Buffer.from(sign), Buffer.from(signatureOf(params, signKey)))
}
