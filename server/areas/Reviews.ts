import type { Endpoints } from '../api.ts'
import { type Params, readChoice, readInteger, readText } from '../params.ts'
import { Area, type Ground } from './Area.ts'

const TABLES = `
  create table if not exists reviews (
    id integer primary key autoincrement,
    userId integer not null references accounts on delete cascade,
    contentType text not null,
    content text not null
  )`

const MAX_CONTENT_LENGTH = 2048

/** Nobody reviews names or avatars here. New content is "reviewing", and has "passed" at the next query. */
export class Reviews extends Area {
  /** Names and avatar addresses that a test wants "rejected" instead. */
  readonly rejected = new Set<string>()

  constructor(ground: Ground) {
    super(ground, TABLES)
  }

  readonly endpoints: Endpoints = {
    queryReviewStatus: { signed: true, answer: (params) => ({ reviewStatus: this.query(params) }) },
  }

  private query(params: Params) {
    const userId = this.accounts.authenticate(params)
    const contentType = readChoice(params, 'contentType', ['nickname', 'avatarUrl'])
    const content = readText(params, 'content', MAX_CONTENT_LENGTH)
    const contentId = readInteger(params, 'contentId')
    const review = [userId, contentType, content]

    // An id counts only for the account and the content that it was given for.
    const sql = 'select 1 from reviews where id = ? and userId = ? and contentType = ? and content = ?'
    if (this.database.get(sql, contentId, ...review)) {
      return { contentId, content, status: this.rejected.has(content) ? 'rejected' : 'passed' }
    }
    const newId = this.database.run('insert into reviews values (null, ?, ?, ?)', ...review)
    return { contentId: newId, content, status: 'reviewing' }
  }
}
