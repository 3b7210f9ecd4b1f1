/** A failure that the caller is told about. Its status is also the envelope's code. */
export class Refusal extends Error {
  readonly status: 400 | 401 | 403 | 404 | 409 | 413 | 429 | 500

  constructor(status: Refusal['status'], message: string) {
    super(message)
    this.status = status
  }
}

export function refuse(status: Refusal['status'], message: string): never {
  throw new Refusal(status, message)
}
