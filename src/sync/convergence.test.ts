import * as fc from 'fast-check'
import { expect, test, vi } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { MemberType } from '@/domain/records'
import type { BaseRecord } from '@/framework/catalogue'
import { RecordStatus } from '@/framework/constants'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { launch } from '@/shell/testing/launch'
import type { TestApp } from '@/shell/testing/startTestApp'

import { passTime, startWorld, syncAll, syncedRows, tick } from './testing/phones'

const small = fc.nat(2)
const edit = fc.record({
  kind: fc.constant('edit' as const),
  what: fc.constantFrom('log', 'log', 'log', 'period', 'setting', 'rename', 'addMember', 'deleteMember'),
  member: small,
  day: small,
})
const networkFault = fc.record({
  kind: fc.constant('network' as const),
  fault: fc.constantFrom('drop', 'loseAnswer', 'loseAnswer', 'late', 'lateAnswer', 'twice'),
  endpoint: fc.constantFrom('pushSyncRecords', 'pushSyncRecords', 'pullSyncRecords', '*'),
  skip: small,
  ms: fc.constantFrom(1500, 8000, 31_000, 45_000),
})
const step = fc.tuple(
  small,
  fc.oneof(
    { weight: 8, arbitrary: edit },
    { weight: 4, arbitrary: networkFault },
    {
      weight: 5,
      arbitrary: fc.record({ kind: fc.constant('wait' as const), ms: fc.constantFrom(1000, 3000, 21_000) }),
    },
    { weight: 2, arbitrary: fc.record({ kind: fc.constant('round' as const) }) },
    {
      weight: 2,
      arbitrary: fc.record({ kind: fc.constantFrom('fullDisk' as const, 'kill' as const), skip: fc.nat(20) }),
    },
    { weight: 1, arbitrary: fc.record({ kind: fc.constant('switch' as const) }) },
  ),
)
type ValueOf<A> = A extends fc.Arbitrary<infer T> ? T : never
type Step = ValueOf<typeof step>[1]

/** One answered edit. `knew` holds the edits of that record which its phone had made or shown before. */
interface Version {
  phone: number
  updateTime: number
  knew: Set<number>
}

/** A phone with somebody who edits on it, and who notes each edit that it has answered. */
class Owner {
  private endFaults: (() => void)[] = []
  private readonly seen = new Set<number>()

  constructor(
    public app: TestApp,
    private readonly number: number,
    private readonly versions: Map<string, Version[]>,
  ) {}

  async take(action: Step): Promise<void> {
    const { phone, SyncService: sync } = this.app
    const ignore = () => undefined
    if (action.kind === 'edit') await this.edit(action).then((record) => this.note(record), ignore)
    if (action.kind === 'network') this.endFaults.push(this.disturb(action))
    if (action.kind === 'wait') await passTime(action.ms)
    if (action.kind === 'round') sync.startSync().catch(ignore)
    if (action.kind === 'fullDisk') this.endFaults.push(phone.failStatements(/^(?!rollback)/, { ...action, times: 2 }))
    if (action.kind === 'kill') await this.kill(action.skip)
    if (action.kind === 'switch') (sync.isSyncOn() ? sync.shutdownSync() : sync.openSync()).catch(ignore)
    await passTime(7)
  }

  mend(): void {
    for (const end of this.endFaults.splice(0)) end()
  }

  find(recordKey: string): BaseRecord | undefined {
    const lists = ['settings', 'periods', 'events', 'members'] as const
    return lists.map((list) => this.app.SettingService.getRecordByKey(list, recordKey)).find(Boolean)
  }

  private async edit({ what, member, day }: ValueOf<typeof edit>): Promise<BaseRecord | undefined> {
    const { MemberService: members, EventService: events, PeriodService: periods, SettingService: settings } = this.app
    const all = members.getMembers()
    const chosen = all[member % all.length]!
    const time = DateTimeUtil.addDays(Date.now(), -40 * day)
    const now = Date.now()
    for (const recordKey of this.versions.keys()) this.seen.add(this.find(recordKey)?.updateTime ?? 0)

    switch (what) {
      case 'log':
        return events.addEventValue(EventType.Weight, time, { time: now, value: 50 }, chosen.recordKey)
      case 'period': {
        const stored = periods.getPeriodByDate(time, chosen.recordKey)
        if (!stored) return periods.saveRecord('periods', periods.newPeriod(time, time, chosen.recordKey))
        return periods.saveRecord('periods', { ...stored, status: RecordStatus.Deleted, updateTime: now })
      }
      case 'setting':
        await settings.saveSetting('customFood', [String(now)])
        return this.find('app_customFood')
      case 'addMember': {
        const added = members.newMember(MemberType.Local, 'new')
        // Without this time, the next start would edit her too.
        return members.saveMember({ ...added, setting: { ...added.setting, upgradeEventSortTime: now } })
      }
      case 'deleteMember':
        return members.isMe(chosen) ? undefined : members.deleteMember(chosen)
      default:
        return members.updateMember(chosen.recordKey, (stored) => ({ ...stored, name: String(now) }))
    }
  }

  private note(record: BaseRecord | undefined): void {
    if (!record) return
    const version = { phone: this.number, updateTime: record.updateTime, knew: new Set(this.seen) }
    this.versions.set(record.recordKey, [...(this.versions.get(record.recordKey) ?? []), version])
    this.seen.add(record.updateTime)
  }

  private disturb({ fault, endpoint, skip, ms }: ValueOf<typeof networkFault>): () => void {
    const { network } = this.app.phone
    const reach = { skip, times: 1 }
    const pause = () => new Promise((resolve) => setTimeout(resolve, ms))
    if (fault === 'drop' || fault === 'loseAnswer') return network[fault](endpoint, reach)
    if (fault === 'late') return network.delay(endpoint, ms, reach)
    if (fault === 'lateAnswer') return network.intercept(endpoint, (send) => send().finally(pause), reach)
    // It arrives twice at once, and a third time much later.
    return network.intercept(endpoint, (send) => send().then(() => (void pause().then(send), send())), reach)
  }

  /** In the middle of a round: from some statement on, none reaches the disk. */
  private async kill(skip: number): Promise<void> {
    const { phone, manager, SyncService: sync } = this.app
    this.mend()
    const revive = phone.failStatements(/^(?!rollback)/, { skip })
    sync.startSync().catch(() => undefined)
    await phone.settle()
    manager.destroy()
    revive()
    const started = await launch(phone)
    this.app = { ...this.app, ...started.services, manager: started }
  }
}

const scenario = fc.record({
  phones: fc.integer({ min: 2, max: 3 }),
  pageSize: fc.constantFrom(2, 500),
  beginInStep: fc.boolean(),
  steps: fc.array(step, { minLength: 10, maxLength: 60, size: 'max' }),
})

async function play({ phones, pageSize, beginInStep, steps }: ValueOf<typeof scenario>, owners: Owner[]) {
  const { server, addPhone } = startWorld()
  server.streams.pageSize = pageSize
  const versions = new Map<string, Version[]>()
  for (let number = 0; number < phones; number++) {
    owners.push(new Owner(await addPhone({ periods: [-200 - 30 * number] }), number, versions))
  }
  const apps = () => owners.map(({ app }) => app)
  if (beginInStep) await syncAll(...apps())

  for (const [number, action] of steps) await owners[number % phones]!.take(action)
  for (const owner of owners) owner.mend()
  await passTime(46_000)
  for (const { SyncService: sync } of apps()) await sync.openSync()
  tick(30_000)
  await syncAll(...apps(), ...apps())

  const [first, ...others] = apps().map(syncedRows)
  for (const other of others) expect(other).toEqual(first)
  for (const { phone } of apps()) expect(phone.rows('sync_list')).toEqual([])

  for (const [recordKey, edits] of versions) {
    const final = owners[0]!.find(recordKey)
    expect(final, `${recordKey} is gone`).toBeDefined()
    // On a phone that has never synced, the account's settings and members win whatever their age.
    if (!beginInStep && !('memberKey' in final!)) continue
    const winner = edits.find(({ updateTime }) => updateTime === final!.updateTime)
    expect(winner, `${recordKey} is back at what it was before all edits`).toBeDefined()
    const undone = edits.filter(({ knew }) => knew.has(winner!.updateTime))
    expect(undone, `${recordKey} is back at a version that had been edited further`).toEqual([])
  }
}

// SYNC_RUNS=5000 npm run test:node -- convergence
const numRuns = Number(process.env.SYNC_RUNS ?? 25)

test(
  'whatever happens, all phones end equal, and an edit is lost only to one that was made beside it on another phone',
  { timeout: numRuns * 10_000 },
  () =>
    fc.assert(
      fc.asyncProperty(scenario, async (chosen) => {
        const owners: Owner[] = []
        try {
          await play(chosen, owners)
        } finally {
          for (const { app } of owners) app.manager.destroy()
          vi.useRealTimers()
        }
      }),
      { numRuns },
    ),
)
