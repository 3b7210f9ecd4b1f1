import { Refusal } from '@/framework/util/Refusal'

/** A page of the file is broken. Unlike a full disk, that does not pass, and no second try helps. */
export function isDamage(error: unknown): boolean {
  const reason = error instanceof Refusal ? error.cause : error
  return String(reason).includes('disk image is malformed')
}

/** Its beginning is so damaged that not even the names of its tables can be read. */
export class UnusableFile extends Error {
  /** `error` is that of the first statement on the file. */
  static isCauseOf(error: unknown): boolean {
    return isDamage(error) || /malformed database schema|not a database/.test(String(error))
  }

  constructor(cause: unknown) {
    super('the database file cannot be used', { cause })
  }
}
