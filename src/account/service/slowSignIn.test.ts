/** She signs in for something on a new phone, whatever her account holds and however slow the server is. */
import * as fc from 'fast-check'
import { expect, test } from 'vitest'

import type { MemberRecord } from '@/domain/records'
import { linkMember, redeemCode } from '@/engine/members/joining'
import { DAY_MS, DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { Refusal } from '@/framework/util/Refusal'
import { Utils } from '@/framework/util/Utils'
import { fetchCode, share } from '@/members/testing/sharing'
import { signInStandInContent } from '@/platform/sign-in/standIn'
import type { History } from '@/shell/testing/History'
import type { TestApp } from '@/shell/testing/startTestApp'
import { isNoticeDue } from '@/sync/prompts/promptRules'
import {
  keyOfMe,
  passTime,
  slowDown,
  startWorld,
  syncAll,
  syncedRows,
  tick,
  whileTimePasses,
} from '@/sync/testing/phones'
import { playLives, timeout } from '@/sync/testing/playLives'
import { type ValueOf, waits } from '@/sync/testing/steps'

const FORMER_PATTERN = '7415963'
const PATTERN = '1478'
const IMPORTED = { beginDate: '2025-11-03', endDate: '2025-11-06' }

const historyWith = (name: string) =>
  fc.constantFrom<History>(
    {},
    { periods: [-30, -58] },
    { periods: [-30], members: [{ name, periods: [-35], current: true }] },
  )

const lives = fc.record({
  waits,
  pageSize: fc.constantFrom(2, 500),
  isNewAccount: fc.constantFrom(false, false, false, true),
  account: historyWith('Lea'),
  accountLock: fc.constantFrom('never', 'on', 'off'),
  isShared: fc.boolean(),
  followsBea: fc.boolean(),
  own: historyWith('Ida'),
  merges: fc.boolean(),
  mishap: fc.option(
    fc.oneof(
      fc.record({ kind: fc.constantFrom('drop', 'loseAnswer'), skip: fc.nat(8), times: fc.constantFrom(1, 20) }),
      fc.record({ kind: fc.constant('kill'), after: fc.constantFrom(500, 2000, 4000, 9000, 20_000) }),
    ),
  ),
  wishes: fc.shuffledSubarray(['lock', 'start', 'import', 'invite'] as const, { minLength: 1 }),
  /** From the last of them to the next start. */
  pause: fc.constantFrom(0, 3000, 60_000),
})
type Life = ValueOf<typeof lives>
type Wish = Life['wishes'][number]

/** Looks at all her phones, after their next start and in step. */
type Check = (phones: readonly TestApp[]) => unknown
/** `chosen` was on the screen before the sign-in. */
type Fulfil = (app: TestApp, chosen: MemberRecord, friend: TestApp) => Promise<Check>

const expectOnEach =
  (read: (phone: TestApp) => unknown, expected: unknown): Check =>
  async (phones) => {
    for (const phone of phones) expect(await read(phone)).toEqual(expected)
  }

const isLocked = ({ LockService: lock }: TestApp) => lock.getRunningState('lockState').locked
const namesOn = ({ MemberService: members }: TestApp) => members.getMembers().map(({ name }) => name)
const startsOf = ({ PeriodService: periods }: TestApp, memberKey?: string) =>
  periods.getPeriods(memberKey).map(({ beginDate }) => beginDate)

const expectPeriodOfOnly = (name: string, day: number) =>
  expectOnEach(
    ({ MemberService: members, PeriodService: periods }) =>
      members.getMembers().flatMap((member) => (periods.getPeriodByDate(day, member.recordKey) ? member.name : [])),
    [name],
  )
const expectGone = ({ name }: MemberRecord) => expectOnEach((phone) => namesOn(phone).includes(name), false)

/** If the account does not have the chosen member, she is told so, and it must be true. */
const wishes: Record<Wish, Fulfil> = {
  async lock({ LockService: lock }) {
    await lock.setPassword(PATTERN)
    return expectOnEach(
      async (phone) => [isLocked(phone), (await phone.LockService.checkPasssword(PATTERN)).pass],
      [true, true],
    )
  },
  /** Home asks for no sign-in, and takes the member whom it shows. */
  async start({ MemberService: members, PeriodService: periods }) {
    const name = members.getCurMember()?.name ?? ''
    const today = Date.now()
    const started = periods.startPeriod(today, false, members.getCurMemberKey())
    if (name !== 'Bea') return started.then(() => expectPeriodOfOnly(name, today))
    await expect(started).rejects.toThrow('read-only')
    return () => {}
  },
  async import(app, chosen) {
    await app.LoginService.untilAccountIsKnown()
    const member = app.MemberService.findSameMember(chosen)
    if (!member) return expectGone(chosen)
    await app.PeriodService.importPeriods([IMPORTED], member.recordKey)
    return expectPeriodOfOnly(chosen.name, DateTimeUtil.parseDateStr(IMPORTED.beginDate))
  },
  async invite(app, chosen, friend) {
    await app.LoginService.untilAccountIsKnown()
    const member = app.MemberService.findSameMember(chosen)
    if (!member) return expectGone(chosen)
    const code = await fetchCode(app, member.recordKey)
    return async ([phone]) => {
      await whileTimePasses(linkMember(friend, await redeemCode(friend, code)))
      await syncAll(friend)
      expect(startsOf(friend)).toEqual(startsOf(phone!, phone!.MemberService.findSameMember(chosen)?.recordKey))
    }
  },
}

/** Her other phone, and that of her friend. */
async function startAccount({ addPhone }: ReturnType<typeof startWorld>, life: Life) {
  const old = await addPhone(life.account)
  const friend = await addPhone({ account: { name: 'bea' }, name: 'Bea', periods: [-90] })
  await syncAll(old, friend)
  if (life.isShared) await share(old, friend, keyOfMe(old))
  if (life.followsBea) await share(friend, old, keyOfMe(friend))
  if (life.accountLock !== 'never') await old.LockService.setPassword(FORMER_PATTERN)
  tick()
  if (life.accountLock === 'off') await old.LockService.turnOffPassword()
  await syncAll(old, friend)
  tick(DAY_MS)
  return { old, friend }
}

async function play(life: Life, everybody: { app: TestApp }[]) {
  const { mishap, isNewAccount } = life
  const world = startWorld()
  const { old, friend } = await startAccount(world, life)
  world.server.streams.pageSize = life.pageSize
  const her = { app: await world.addAnonymousPhone(life.own) }
  everybody.push({ app: old }, { app: friend }, her)
  const chosen = her.app.MemberService.getCurMember()!
  const { keyValueStore, network } = her.app.phone
  if (isNewAccount) signInStandInContent(keyValueStore).write({ account: 'cleo' })
  slowDown(her.app, life.waits)
  const endFault = mishap && mishap.kind !== 'kill' ? network[mishap.kind]('*', mishap) : () => {}
  let killAfter = mishap?.kind === 'kill' ? mishap.after : 0

  const restart = async () => (her.app = await her.app.restart())

  async function signInFor(wish: Wish): Promise<Check> {
    const { app } = her
    app.LoginService.setMergeQuestion(async () => life.merges)
    if (!app.LoginService.isLogin()) await app.LoginService.loginByType('wechat')
    if (isLocked(app)) await app.LockService.checkPasssword(FORMER_PATTERN)
    tick()
    return wishes[wish](app, chosen, friend)
  }

  /** After a mishap she reads of a failure, or has to start the application again. Then she taps again. */
  async function insist(wish: Wish): Promise<Check> {
    const kill = () => Utils.sleep(killAfter).then(() => Promise.reject(new Error('killed')))
    try {
      return await whileTimePasses(killAfter ? Promise.race([signInFor(wish), kill()]) : signInFor(wish))
    } catch (error) {
      if (!mishap || error instanceof Refusal) throw error
      if (killAfter) await restart()
      killAfter = 0
      await passTime(10_000)
      return insist(wish)
    }
  }

  const checks: Check[] = []
  for (const wish of life.wishes) checks.push(await insist(wish))
  await passTime(life.pause)
  const recovery = her.app.SyncService.getRunningState('syncRecovery')
  if (isNoticeDue(recovery)) expect(recovery.restoredMemberKeys.length > 0).toBe(!isNewAccount)
  await restart()
  if (life.wishes.includes('lock')) expect(isLocked(her.app)).toBe(true)

  endFault()
  const hers = isNewAccount ? [her.app] : [her.app, old]
  await syncAll(...hers)
  const phones = await Promise.all(hers.map((app) => app.restart()))
  everybody.push(...phones.map((app) => ({ app })))
  await syncAll(...phones)
  for (const phone of phones) expect(syncedRows(phone)).toEqual(syncedRows(phones[0]!))
  for (const check of checks) await check(phones)
}

/** The application ends when the phone has just learned that the account holds nobody. */
const killedBeforeMe: Life = {
  waits: [2000],
  pageSize: 500,
  isNewAccount: true,
  account: {},
  accountLock: 'never',
  isShared: false,
  followsBea: false,
  own: {},
  merges: false,
  mishap: { kind: 'kill', after: 4000 },
  wishes: ['invite'],
  pause: 0,
}

test('what she has signed in for holds on all her phones, and nobody is told anything false', { timeout }, () =>
  playLives(lives, play, [killedBeforeMe]),
)
