import { log } from '../util/log'
import { Utils } from '../util/Utils'
import { withDeadline } from '../util/withDeadline'

export type Fetch = (url: string, request: RequestInit) => Promise<Response>

/** A parameter that is null or undefined is neither signed nor sent. A list or record travels as JSON text. */
export type RequestParams = Record<string, string | number | boolean | object | null | undefined>

interface Envelope<Data> {
  code?: unknown
  msg?: string
  data?: Data | null
}

const FALLBACK_BASE_URL = 'http://127.0.0.1:8080/api/tessamoor/'
const TIMEOUT_MS = 30_000
const HEADERS = { 'Content-Type': 'application/x-www-form-urlencoded', Accept: 'application/json' }

/**
 * The one HTTP transport: a form goes out, an envelope comes back. It neither retries nor queues.
 * A request fails when its whole answer has not come in time.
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
    return this.postWithoutSign(endpoint, this.sign(params), timeoutMs)
  }

  async postWithoutSign<Data>(
    endpoint: string,
    params: RequestParams,
    timeoutMs = TIMEOUT_MS,
  ): Promise<Data | null | undefined> {
    const request = new AbortController()
    try {
      return await withDeadline(this.post<Data>(endpoint, params, request.signal), timeoutMs, 'request timeout')
    } catch (error) {
      request.abort()
      log.error(`request ${endpoint} failed`, error)
      throw error
    }
  }

  private async post<Data>(endpoint: string, params: RequestParams, signal: AbortSignal) {
    // A browser's own fetch refuses to be called as a method of another object.
    const { fetch } = this
    const body = new URLSearchParams(toPairs(params)).toString()
    const response = await fetch(Utils.mergePath(this.baseUrl, endpoint), {
      method: 'POST',
      headers: HEADERS,
      body,
      signal,
    })
    // The envelope alone decides: the HTTP status counts only when there is none.
    const envelope: Envelope<Data> | null = await response.json()
    if (!envelope) throw new Error(`response error status:${response.status}`)
    if (envelope.code !== 0) throw new Error(envelope.msg ?? '')
    return envelope.data
  }

  private sign({ sign: _stale, ...params }: RequestParams): RequestParams {
    const stamped = {
      ...params,
      random: params.random || Math.floor(Math.random() * 10_000_000_000),
      timestamp: params.timestamp || Math.floor(Date.now() / 1000),
    }
    const pairs = toPairs(stamped).sort(([a], [b]) => Utils.compareStr(a, b))
    return { ...stamped, sign: Utils.md5(pairs.map((pair) => pair.join('=')).join('&') + this.signKey) }
  }
}

function toPairs(params: RequestParams): [name: string, value: string][] {
  return Object.entries(params)
    .filter(([, value]) => value !== null && value !== undefined)
    .map(([name, value]) => [name, typeof value === 'object' ? JSON.stringify(value) : String(value)])
}
