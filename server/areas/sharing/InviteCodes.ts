import { randomInt } from 'node:crypto'

import { DAY_MS } from '../../Clock.ts'
import { type Params, readText } from '../../params.ts'
import { Area, type Ground } from '../Area.ts'
import { Guesses } from '../Guesses.ts'
import { ownerOf } from '../sync/items.ts'

const TABLES = `
  create table if not exists invites (
    inviteCode text primary key,
    memberKey text not null unique,
    userId integer not null references accounts on delete cascade,
    validTime integer not null
  )`

/** Without the characters that look alike: 0 O Q, 1 I L, 2 Z, 5 S, 6 G, 8 B, U V. */
const SIGNS = 'ACDEFHJKMNPRTWXY3479'
const CODE_LENGTH = 8
/** Callers without a token cannot be told apart, so all of them count as one. */
const ANYBODY = 0

interface Invite {
  inviteCode: string
  validTime: number
}

export class InviteCodes extends Area {
  private readonly guesses: Guesses

  constructor(ground: Ground) {
    super(ground, TABLES)
    this.guesses = new Guesses(ground)
  }

  /** The member's code: the same one for a day. */
  issue(memberKey: string): Invite {
    this.database.run('delete from invites where validTime <= ?', this.clock.now())
    const lasting = this.database.get<Invite>(
      'select inviteCode, validTime from invites where memberKey = ?',
      memberKey,
    )
    if (lasting) return lasting

    const inviteCode = Array.from({ length: CODE_LENGTH }, () => SIGNS[randomInt(SIGNS.length)]).join('')
    const sql = 'insert or ignore into invites values (?, ?, ?, ?)'
    this.database.run(sql, inviteCode, memberKey, ownerOf(memberKey)!, this.clock.now() + DAY_MS)
    // Draws again if another member has that code.
    return this.issue(memberKey)
  }

  withdraw(memberKey: string): void {
    this.database.run('delete from invites where memberKey = ?', memberKey)
  }

  /** The key of the member behind the request's code. */
  lookUp(params: Params, caller = ANYBODY): string | undefined {
    const inviteCode = readText(params, 'inviteCode')
    const guesser = `the codes of ${caller}`
    this.guesses.refuseTooMany(guesser, 'codes')

    const sql = 'select memberKey from invites where inviteCode = ? and validTime > ?'
    const invite = this.database.get<{ memberKey: string }>(sql, inviteCode, this.clock.now())
    if (!invite) this.guesses.countWrong(guesser)
    return invite?.memberKey
  }
}
