/**
 * The wheel for her last period stands on today, and she may only have tapped past it. The period of such an answer gives
 * way to what her account or a backup knows, and stays where they know nothing.
 */
import type { InitSetting } from '@/domain/members/InitSetting'
import type { PeriodRecord } from '@/domain/records'
import { Utils } from '@/framework/util/Utils'

import { type CycleEntry, firstOf, hasMadeRoom } from '../displacement'
import { isEndEstimated } from '../twins'

type Guess = NonNullable<InitSetting['guessedPeriod']>

/** Without the end: the application moves it when her period length changes or a phase begins. */
export function toGuess({ createTime, beginDate, extra }: Guess): Guess {
  const { endTime: _time, displaced: _displaced, ...hers } = extra
  return { createTime, beginDate, extra: hers }
}

/** `entries` are the member's records as they are stored. Answers nothing once she has acted on the period: it is hers. */
export function findGuessedPeriod(entries: readonly CycleEntry[], guess: Guess): PeriodRecord | undefined {
  const periods = entries.filter((entry) => 'beginDate' in entry)
  const isUnended = (period: PeriodRecord) => isEndEstimated(period) || hasMadeRoom(period)
  // An earlier version has noted the end too.
  return periods.find((period) => Utils.deepEqual(toGuess(period), toGuess(guess)) && isUnended(period))
}

export function isLatest(entries: readonly CycleEntry[], guessed: PeriodRecord): boolean {
  return entries.every((entry) => firstOf(entry) <= firstOf(guessed))
}

/** Whether she had records before. The setup is the first to make one on a phone, so an older one has joined them. */
export function hasPast(entries: readonly CycleEntry[], guessed: PeriodRecord): boolean {
  return entries.some((entry) => entry.createTime < guessed.createTime)
}
