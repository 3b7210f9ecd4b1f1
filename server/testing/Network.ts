import type { Params } from '../params.ts'

type Send = (url: string, init: RequestInit) => Promise<Response>
type Interference = (send: () => Promise<Response>, params: Params) => Promise<Response>

export interface SentRequest {
  endpoint: string
  params: Params
  time: number
}

/** Which requests a fault hits: it lets `skip` of them pass and hits the next `times`. By default it hits all. */
interface Reach {
  skip?: number
  times?: number
}

interface Fault extends Required<Reach> {
  endpoint: string
  interfere: Interference
}

/**
 * What lies between one phone and the server. It records every request and makes some go wrong. Each kind of fault
 * takes an endpoint, or '*' for all, and returns the function that ends it. If two faults fit a request, the later one
 * acts.
 */
export class Network {
  readonly requests: SentRequest[] = []

  private readonly send: Send
  private faults: Fault[] = []

  constructor(send: Send) {
    this.send = send
  }

  readonly fetch: typeof fetch = async (address, init = {}) => {
    const url = address instanceof Request ? address.url : address.toString()
    const { signal, ...request } = init
    signal?.throwIfAborted()
    const endpoint = url.slice(url.lastIndexOf('/') + 1)
    const params = Object.fromEntries(new URLSearchParams(typeof init.body === 'string' ? init.body : ''))
    this.requests.push({ endpoint, params, time: Date.now() })

    const send = () => this.send(url, request)
    const fault = this.faults.findLast(
      (each) => [endpoint, '*'].includes(each.endpoint) && each.skip-- <= 0 && each.times-- > 0,
    )
    // A phone that stops waiting does not cancel its request: a held one still arrives.
    return new Promise((resolve, reject) => {
      signal?.addEventListener('abort', () => reject(signal.reason))
      void (fault ? fault.interfere(send, params) : send()).then(resolve, reject)
    })
  }

  /** The parameters of each request to that endpoint so far. */
  sent(endpoint: string): Params[] {
    return this.requests.filter((request) => request.endpoint === endpoint).map(({ params }) => params)
  }

  /** The request never arrives. `drop('*')` is being offline. */
  drop(endpoint: string, reach?: Reach): () => void {
    return this.intercept(endpoint, fail, reach)
  }

  /** The server acts, and the phone never learns of it. */
  loseAnswer(endpoint: string, reach?: Reach): () => void {
    return this.intercept(endpoint, (send) => send().then(fail), reach)
  }

  /** A refusal with this `msg` comes back, and the server hears nothing. */
  refuse(endpoint: string, msg = 'refused', reach?: Reach): () => void {
    return this.intercept(endpoint, async () => Response.json({ code: 1, msg, data: null }), reach)
  }

  /** A success with this `data` comes back, and the server hears nothing. */
  answer(endpoint: string, data: unknown, reach?: Reach): () => void {
    return this.intercept(endpoint, async () => Response.json({ code: 0, msg: '', data }), reach)
  }

  /** The request arrives late, by the timers of the test, faked or not. */
  delay(endpoint: string, ms: number, reach?: Reach): () => void {
    return this.intercept(endpoint, (send) => new Promise((resolve) => setTimeout(resolve, ms)).then(send), reach)
  }

  /** The request arrives only when the fault is ended. */
  hold(endpoint: string, reach?: Reach): () => void {
    return this.untilEnded(endpoint, (send, ended) => ended.then(send), reach)
  }

  /** The server acts at once, and its answer arrives only when the fault is ended. */
  holdAnswer(endpoint: string, reach?: Reach): () => void {
    return this.untilEnded(endpoint, (send, ended) => send().finally(() => ended), reach)
  }

  /** Any other fault: `interfere` may send the request, once or more often, and answers what the phone gets. */
  intercept(endpoint: string, interfere: Interference, { skip = 0, times = Infinity }: Reach = {}): () => void {
    const fault = { endpoint, interfere, skip, times }
    this.faults.push(fault)
    return () => void (this.faults = this.faults.filter((other) => other !== fault))
  }

  private untilEnded(
    endpoint: string,
    interfere: (send: () => Promise<Response>, ended: Promise<void>) => Promise<Response>,
    reach?: Reach,
  ): () => void {
    const { promise, resolve } = Promise.withResolvers<void>()
    const end = this.intercept(endpoint, (send) => interfere(send, promise), reach)
    return () => {
      end()
      resolve()
    }
  }
}

const fail = () => Promise.reject(new TypeError('Network request failed'))
