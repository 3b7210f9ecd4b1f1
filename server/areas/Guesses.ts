import { refuse } from '../Refusal.ts'
import { Area, type Ground } from './Area.ts'

const TABLES = `
  create table if not exists wrong_guesses (subject text primary key, count integer not null, time integer not null)`

const MAX_WRONG = 10
const PAUSE_MS = 10 * 60_000

/**
 * Stops callers from trying out secrets. A right guess does not reset the count, because a caller can always give a
 * secret of her own. Only time does.
 */
export class Guesses extends Area {
  constructor(ground: Ground) {
    super(ground, TABLES)
  }

  /** `subject` says what is guessed, or by whom; `things` what has been guessed wrong. */
  refuseTooMany(subject: string, things: string): void {
    this.database.run('delete from wrong_guesses where time <= ?', this.clock.now() - PAUSE_MS)
    if (this.countOf(subject) >= MAX_WRONG) refuse(429, `too many wrong ${things}, try again later`)
  }

  countWrong(subject: string): void {
    const sql = 'insert or replace into wrong_guesses values (?, ?, ?)'
    this.database.run(sql, subject, this.countOf(subject) + 1, this.clock.now())
  }

  private countOf(subject: string): number {
    const sql = 'select count from wrong_guesses where subject = ?'
    return this.database.get<{ count: number }>(sql, subject)?.count ?? 0
  }
}
