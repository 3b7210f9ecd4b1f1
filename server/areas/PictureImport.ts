/*
 * Answers picture uploads with made-up periods and keeps a daily count of them for each account.
 * Both endpoints find the account by its token and get the figures from `usageOf`, so an upload
 * and a quota query agree. A row holds one date and one count, and a row of an earlier date reads
 * as zero, so nothing has to reset it at midnight.
 */
import type { Endpoints } from '../api.ts'
import { DAY_MS, dateOf } from '../Clock.ts'
import { type Params, readChoice, readText } from '../params.ts'
import { refuse } from '../Refusal.ts'
import { Area, type Ground } from './Area.ts'

const TABLES = `
  create table if not exists picture_usage (
    userId integer primary key references accounts on delete cascade,
    date text not null,
    usageCount integer not null
  )`

const DAILY_LIMIT = 30
const MAX_PICTURE_LENGTH = 20 * 1024 * 1024
/** The first three bytes of every JPEG, in base64. */
const JPEG_START = '/9j/'

/** It reads no pictures and keeps none: for any JPEG it answers the same three periods before today. */
export class PictureImport extends Area {
  /** What a test wants answered as `records` instead. */
  items: unknown[] | undefined

  constructor(ground: Ground) {
    super(ground, TABLES)
  }

  readonly endpoints: Endpoints = {
    userAPILimit: {
      signed: true,
      answer: (params) => {
        const userId = this.accounts.authenticate(params)
        readChoice(params, 'api', ['tessamoor_llm_image'])
        return this.usageOf(userId)
      },
    },
    image2Records: { signed: true, answer: (params) => this.recognise(params) },
  }

  /** How many pictures the account has sent today. */
  setUsage(userId: number, usageCount: number): void {
    // `userId` is the primary key, so this overwrites the row of an earlier day.
    const sql = 'insert or replace into picture_usage values (?, ?, ?)'
    this.database.run(sql, userId, dateOf(this.clock.now()), usageCount)
  }

  private recognise(params: Params) {
    const userId = this.accounts.authenticate(params)
    readChoice(params, 'type', ['month'])
    const picture = readText(params, 'imageBase64', MAX_PICTURE_LENGTH)
    // Whitespace passes as well: a `+` that is not escaped in a form body is decoded to a space.
    if (!picture.startsWith(JPEG_START) || /[^\w+/=\s]/.test(picture)) refuse(400, 'imageBase64 is no JPEG')
    const { usageCount } = this.usageOf(userId)
    if (usageCount >= DAILY_LIMIT) refuse(429, 'daily limit reached')
    this.setUsage(userId, usageCount + 1)

    const daysAgo = (days: number) => dateOf(this.clock.now() - days * DAY_MS)
    // The 20 gives a start 20 days ago and an end 16 days ago, five days with both ends counted.
    const records = this.items ?? [76, 48, 20].map((days) => ({ beginDate: daysAgo(days), endDate: daysAgo(days - 4) }))
    return { records, ...this.usageOf(userId) }
  }

  private usageOf(userId: number) {
    const sql = 'select usageCount from picture_usage where userId = ? and date = ?'
    const today = this.database.get<{ usageCount: number }>(sql, userId, dateOf(this.clock.now()))
    return { usageCount: today?.usageCount ?? 0, limitCount: DAILY_LIMIT }
  }
}
