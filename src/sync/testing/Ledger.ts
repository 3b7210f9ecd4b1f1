import type { TestApp } from '@/shell/testing/startTestApp'

/** What is written into a value to tell its edits apart. */
export type Token = string | number | boolean | null | undefined

/** A single value that somebody can edit. Its name is the same on every phone. */
export interface Field {
  name: string
  /** What the phone shows of it: the token of an edit. */
  read: (app: TestApp) => Token
  /** By this name, the member whose deletion takes the value along. */
  member?: string
  /** The key of its record, if a friend may write that. */
  record?: string
}

interface Entry {
  token: Token
  /** What its phone had shown of the value before. */
  knew: ReadonlySet<Token>
}

/** By field, the values that one phone has shown. */
export type Seen = Map<string, Set<Token>>

/** Who has written which value, and what they knew. It tells a lost edit from one that another has replaced. */
export class Ledger {
  private readonly fields = new Map<string, { field: Field; entries: Entry[] }>()

  /** Notes what the phone shows of every value. */
  look(app: TestApp, seen: Seen): void {
    for (const { field } of this.fields.values()) seenOf(seen, field).add(field.read(app))
  }

  note(field: Field, token: Token, seen: Seen): void {
    const entries = this.fields.get(field.name)?.entries ?? []
    entries.push({ token, knew: new Set(seenOf(seen, field)) })
    this.fields.set(field.name, { field, entries })
    seenOf(seen, field).add(token)
  }

  countEdits({ name }: Field): number {
    return this.fields.get(name)?.entries.length ?? 0
  }

  /** The values whose last edit is missing although nobody has written them beside it. */
  findLosses(app: TestApp, refused: ReadonlySet<string> = new Set()): string[] {
    const isGone = (member?: string) =>
      member !== undefined && this.fields.get(`${member} gone`)?.field.read(app) === true
    return [...this.fields.values()].flatMap(({ field, entries }) => {
      if (isGone(field.member) || refused.has(field.record ?? '')) return []
      const shown = field.read(app)
      const isKept = entries.some(({ token }) => token === shown) && !entries.some(({ knew }) => knew.has(shown))
      return isKept ? [] : `${field.name} is ${shown} after ${entries.map(({ token }) => token).join(', ')}`
    })
  }
}

function seenOf(seen: Seen, { name }: Field): Set<Token> {
  const values = seen.get(name) ?? new Set<Token>()
  seen.set(name, values)
  return values
}
