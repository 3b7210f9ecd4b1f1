/*
 * Carries requests to `kit.fetch` and hands the answers back through response objects. A request
 * is built around its response, and `start` files the real answer in a shared map under that
 * object. Until `start` has resolved, the status and the body are undefined and the headers an
 * empty list.
 */
import { Emitter, type Fake } from '../native/Fake'

const answers = new WeakMap<object, Response>()

class NativeResponse extends Emitter {
  get status() {
    return answers.get(this)?.status
  }

  get _rawHeaders() {
    return [...(answers.get(this)?.headers ?? [])]
  }

  text() {
    return answers.get(this)?.text()
  }

  async startStreaming() {
    return answers.get(this)?.bytes()
  }

  cancelStreaming() {}
}

/** Requests reach the real development server, through the network that a test can disturb. */
export default (({ kit }) => {
  class NativeRequest {
    constructor(private readonly response: NativeResponse) {}

    async start(url: string, { method, headers }: RequestInit, bytes: Uint8Array | null) {
      // The bytes are read as UTF-8 text, and null stays null.
      const body = bytes && Buffer.from(bytes).toString()
      answers.set(this.response, await kit.fetch(url, { method, headers, body }))
    }

    cancel() {}
  }
  return { ExpoFetchModule: { NativeRequest, NativeResponse } }
}) satisfies Fake
