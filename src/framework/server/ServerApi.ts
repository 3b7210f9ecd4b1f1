import { digestText } from '@/platform/digest'

import { t } from '../i18n/FrameworkI18n'
import { Explanation } from '../util/Explanation'
import { log } from '../util/log'
import { Utils } from '../util/Utils'
import { withDeadline } from '../util/withDeadline'
import { readText } from './readText'

export type Fetch = (url: string, request: RequestInit) => Promise<Response>

/** A parameter that is null or undefined is neither signed nor sent. A list or record travels as JSON text. */
export type RequestParams = Record<string, string | number | boolean | object | null | undefined>

interface Envelope<Data> {
  code?: unknown
  msg?: string
  data?: Data | null
}

/** A parameter as text. `encoded` is its name and value as they are sent. */
interface Field {
  name: string
  value: string
  encoded: string
}

const FALLBACK_BASE_URL = 'http://127.0.0.1:8080/api/tessamoor/'
const TIMEOUT_MS = 30_000
const HEADERS = { 'Content-Type': 'application/x-www-form-urlencoded', Accept: 'application/json' }

/**
 * The one HTTP transport: a form goes out, an envelope comes back. It neither retries nor queues.
 * A request fails when its whole answer has not come in time. Screens show the text of a failure, so the commonest one,
 * a missing network, speaks her language.
 */
export class ServerApi {
  private signKey = ''

  constructor(
    private readonly fetch: Fetch,
    private baseUrl = FALLBACK_BASE_URL,
  ) {}

  setBaseUrl(baseUrl: string): void {
    this.baseUrl = baseUrl
  }

  setSignKey(signKey: string): void {
    this.signKey = signKey
  }

  generalPost<Data>(endpoint: string, params: RequestParams, timeoutMs?: number): Promise<Data | null | undefined> {
    return this.request(endpoint, this.sign(params), timeoutMs)
  }

  async postWithoutSign<Data>(
    endpoint: string,
    params: RequestParams,
    timeoutMs?: number,
  ): Promise<Data | null | undefined> {
    return this.request(endpoint, toFields(params), timeoutMs)
  }

  private async request<Data>(endpoint: string, form: Field[] | Promise<Field[]>, timeoutMs = TIMEOUT_MS) {
    const request = new AbortController()
    try {
      return await withDeadline(
        this.post<Data>(endpoint, form, request.signal),
        timeoutMs,
        new Error(t('common.networkFailed')),
      )
    } catch (error) {
      request.abort()
      log.error(`request ${endpoint} failed`, error)
      throw error
    }
  }

  private async post<Data>(endpoint: string, form: Field[] | Promise<Field[]>, signal: AbortSignal) {
    // A browser's own fetch refuses to be called as a method of another object.
    const { fetch } = this
    const body = (await form).map(({ encoded }) => encoded).join('&')
    const response = await fetch(Utils.mergePath(this.baseUrl, endpoint), {
      method: 'POST',
      headers: HEADERS,
      body,
      signal,
    }).catch(failUnreached)
    // The envelope alone decides: the HTTP status counts only when there is none.
    const envelope = parseEnvelope<Data>(await readText(response))
    if (!envelope) throw new Error(`response error status:${response.status}`)
    if (envelope.code !== 0) throw new Explanation(envelope.msg ?? '')
    return envelope.data
  }

  private async sign({ sign: _stale, ...params }: RequestParams): Promise<Field[]> {
    const stamped = toFields({
      ...params,
      random: params.random || Math.floor(Math.random() * 10_000_000_000),
      timestamp: params.timestamp || Math.floor(Date.now() / 1000),
    })
    const sorted = [...stamped].sort((a, b) => Utils.compareStr(a.name, b.name))
    const text = sorted.map(({ name, value }) => `${name}=${value}`).join('&')
    return [...stamped, toField('sign', await digestText(text + this.signKey))]
  }
}

function failUnreached(cause: unknown): never {
  throw new Error(t('common.networkFailed'), { cause })
}

function parseEnvelope<Data>(text: string): Envelope<Data> | null {
  try {
    return JSON.parse(text)
  } catch {
    // Most often the sign-in page of a hotspot. The parser's message quotes the answer, which may hold her records.
    return failUnreached('the answer is no JSON')
  }
}

function toFields(params: RequestParams): Field[] {
  return Object.entries(params)
    .filter(([, value]) => value !== null && value !== undefined)
    .map(([name, value]) => toField(name, typeof value === 'object' ? JSON.stringify(value) : String(value)))
}

/** Not with `URLSearchParams`: on a phone it is written in JavaScript, and takes seconds for a photo. */
function toField(name: string, value: string): Field {
  try {
    return { name, value, encoded: `${encodeURIComponent(name)}=${encodeURIComponent(value)}` }
  } catch {
    // Half an emoji, left where a text was cut, cannot be encoded.
    return toField(name, value.replace(/[\uD800-\uDFFF]/gu, '\uFFFD'))
  }
}
