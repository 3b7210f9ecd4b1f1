import { PhaseType } from '@/domain/cycle/phases'
import { EventType } from '@/domain/events/EventType'
import {
  type DayEventRecord,
  type MemberRecord,
  MemberType,
  type PeriodRecord,
  type PhaseRecord,
} from '@/domain/records'
import { newPeriod } from '@/engine/cycle/testing/newPeriod'
import type { SettingRecord } from '@/framework/catalogue'
import { RecordStatus } from '@/framework/constants'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { launch } from '@/shell/testing/launch'
import type { TestApp } from '@/shell/testing/startTestApp'

import { passTime, whileTimePasses } from './phones'
import type { Edit, NetworkFault, Step } from './steps'

type Edited = DayEventRecord | MemberRecord | PeriodRecord | PhaseRecord | SettingRecord

/** One answered edit, known by its time. `knew` holds the edits that its phone had made or shown before. */
export interface Version {
  time: number
  isHealthRecord: boolean
  knew: ReadonlySet<number>
}

/** The time of the edit that a record shows. Each edit writes it into the record's content. */
export function editTimeOf(record: Edited): number {
  if ('eventType' in record) return record.detail.values?.at(-1)?.time ?? 0
  if ('beginDate' in record) return record.extra.beginTime ?? 0
  if ('fieldKey' in record) return Number(record.value)
  if (record.status !== RecordStatus.Normal) return record.updateTime
  return 'phaseType' in record ? (record.extra.beginTime ?? record.createTime) : Number(record.name)
}

/** Long before every period, and apart: a phase that cut another record short would be an edit that nobody notes. */
const PHASE_STARTS = { pregnancy: new Date(2020, 0, 1).getTime(), noPeriod: new Date(2022, 0, 1).getTime() }

const ignore = () => undefined
const EVERY_STATEMENT = /^(?!rollback)/

/** Somebody with a phone, to whom things happen, and who notes each edit that the phone has answered. */
export class Owner {
  private readonly endsOfFaults: (() => void)[] = []
  private readonly known = new Set<number>()

  constructor(
    public app: TestApp,
    /** By record key, for all phones. */
    private readonly versions: Map<string, Version[]>,
  ) {}

  async take(step: Step): Promise<void> {
    const { phone, SyncService: sync, LoginService: login } = this.app
    if (step.kind === 'network') this.endsOfFaults.push(this.disturb(step))
    else if (step.kind === 'fullDisk')
      this.endsOfFaults.push(phone.failStatements(EVERY_STATEMENT, { ...step, times: 2 }))
    else if (step.kind === 'kill' || !login.isDataLoaded()) await this.kill(step.kind === 'kill' ? step.skip : 0)
    else if (step.kind === 'wait') await passTime(step.ms)
    else if (!login.isLogin()) login.loginByType('wechat').catch(ignore)
    else if (step.kind === 'edit') await this.edit(step).then((record) => this.note(record), ignore)
    else if (step.kind === 'round') sync.startSync().catch(ignore)
    else if (step.kind === 'switch') (sync.isSyncOn() ? sync.shutdownSync() : sync.openSync()).catch(ignore)
    else login.logout().catch(ignore)
    await passTime(7)
  }

  endFaults(): void {
    for (const end of this.endsOfFaults.splice(0)) end()
  }

  /** She does what the screens ask of her: start again, sign in, switch sync on. */
  async recover(): Promise<void> {
    await this.kill(Infinity)
    if (!this.app.LoginService.isLogin()) await whileTimePasses(this.app.LoginService.loginByType('wechat'))
    await this.app.SyncService.openSync()
  }

  find(recordKey: string): Edited | undefined {
    const lists = ['settings', 'periods', 'phases', 'events', 'members'] as const
    return lists.map((list) => this.app.SettingService.getRecordByKey(list, recordKey)).find(Boolean)
  }

  /** The phase that each member is shown on its first day. Two phones may each have entered one. */
  listShownPhases(): (string | undefined)[] {
    const { MemberService: members, PeriodService: periods } = this.app
    const memberKeys = members
      .getMembers()
      .map(({ recordKey }) => recordKey)
      .sort()
    return memberKeys.flatMap((key) =>
      Object.values(PhaseType).map(
        (type) => periods.getPhaseContextByDate(key, type, PHASE_STARTS[type]).cur?.recordKey,
      ),
    )
  }

  private async edit({ what, member, day }: Edit): Promise<Edited | undefined> {
    const { MemberService: members, EventService: events, PeriodService: periods, SettingService: settings } = this.app
    const all = members.getMembers()
    const chosen = all[member % all.length]
    if (!chosen) return undefined
    const now = Date.now()
    const time = DateTimeUtil.addDays(now, -40 * day)
    for (const shown of [...this.versions.keys()].map((key) => this.find(key))) {
      if (shown) this.known.add(editTimeOf(shown))
    }

    switch (what) {
      case 'log':
        return events.addEventValue(EventType.Weight, time, { time: now, value: 50 }, chosen.recordKey)
      case 'period': {
        const stored = periods.getPeriodByDate(time, chosen.recordKey)
        const period = stored
          ? { ...stored, status: RecordStatus.Deleted }
          : newPeriod(periods, time, time, chosen.recordKey)
        return periods.saveRecord('periods', { ...period, extra: { beginTime: now }, updateTime: now })
      }
      case PhaseType.Pregnancy:
      case PhaseType.NoPeriod:
        return this.editPhase(chosen.recordKey, what, day === 0)
      case 'setting':
        await settings.saveSetting('customFood', [String(now)])
        return this.find('app_customFood')
      case 'addMember': {
        const added = members.newMember(MemberType.Local, String(now))
        // Without this time, the next start would edit her too.
        return members.saveMember({ ...added, setting: { ...added.setting, upgradeEventSortTime: now } })
      }
      case 'deleteMember':
        return members.isMe(chosen) ? undefined : members.deleteMember(chosen)
      default:
        return members.updateMember(chosen.recordKey, (stored) => ({ ...stored, name: String(now) }))
    }
  }

  /** Starts the phase; if she has it already, deletes it or changes its time. */
  private async editPhase(memberKey: string, type: PhaseType, deletes: boolean): Promise<Edited | undefined> {
    const periods = this.app.PeriodService
    const start = PHASE_STARTS[type]
    const stored = periods.getPhaseContextByDate(memberKey, type, start).cur
    if (!stored) {
      const { ok, data } = await periods.command((change) => periods.putPhaseStart(change, memberKey, type, start, {}))
      return ok ? data?.record : undefined
    }
    const { ok } = await (deletes
      ? periods.deletePhase(memberKey, stored.recordKey)
      : periods.updatePhaseBoundaryTime(memberKey, stored.recordKey, 'start', Date.now()))
    return ok ? this.find(stored.recordKey) : undefined
  }

  private note(record: Edited | undefined): void {
    if (!record) return
    const version = { time: editTimeOf(record), isHealthRecord: 'memberKey' in record, knew: new Set(this.known) }
    this.versions.set(record.recordKey, [...(this.versions.get(record.recordKey) ?? []), version])
    this.known.add(version.time)
  }

  private disturb({ fault, endpoint, skip, ms }: NetworkFault): () => void {
    const { network } = this.app.phone
    const reach = { skip, times: 1 }
    const pause = () => new Promise((resolve) => setTimeout(resolve, ms))
    if (fault === 'drop' || fault === 'loseAnswer') return network[fault](endpoint, reach)
    if (fault === 'late') return network.delay(endpoint, ms, reach)
    if (fault === 'lateAnswer') return network.intercept(endpoint, (send) => send().finally(pause), reach)
    // It arrives twice at once, and a third time much later.
    const repeat = (send: () => Promise<Response>) => {
      void pause().then(send)
      return send().then(send)
    }
    return network.intercept(endpoint, repeat, reach)
  }

  /** In the middle of a round: after so many statements, none reaches the disk. */
  private async kill(skip: number): Promise<void> {
    const { phone, manager, SyncService: sync } = this.app
    this.endFaults()
    const revive = phone.failStatements(EVERY_STATEMENT, { skip })
    sync.startSync().catch(ignore)
    await phone.settle()
    manager.destroy()
    revive()
    const started = await launch(phone)
    started.services.LoginService.setMergeQuestion(async () => true)
    this.app = { ...this.app, ...started.services, manager: started }
  }
}
