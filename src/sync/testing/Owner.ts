import { PhaseType } from '@/domain/cycle/phases'
import { EventType } from '@/domain/events/EventType'
import { RecordMode } from '@/domain/members/RecordMode'
import { type DayEventRecord, type MemberRecord, MemberType, type PhaseRecord } from '@/domain/records'
import { newPeriod } from '@/engine/cycle/testing/newPeriod'
import { RecordStatus } from '@/framework/constants'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { launch } from '@/shell/testing/launch'
import type { TestApp } from '@/shell/testing/startTestApp'

import type { Field, Ledger, Seen, Token } from './Ledger'
import { listRecords, passTime, whileTimePasses } from './phones'
import type { Edit, NetworkFault, Step } from './steps'

/** A member whom two accounts record for, and who has written what of her. */
export interface SharedMember {
  key: string
  ledger: Ledger
}

/** An edit that the phone has answered, and the token by which it is known. */
type Edited = [field: Field, token: Token]

const lists = ['settings', 'periods', 'phases', 'events', 'members'] as const
const find = <K extends (typeof lists)[number]>({ SettingService: settings }: TestApp, list: K, recordKey: string) =>
  settings.getRecordByKey(list, recordKey)

/** Her own member gets another key when the account's arrives. */
function nameMember({ MemberService: members }: TestApp, member: MemberRecord): string {
  return members.isMe(member) ? 'me' : member.recordKey
}
const findMember = (app: TestApp, name: string) =>
  name === 'me' ? app.MemberService.getMe() : app.MemberService.getMember(name)

function fieldOf(member: string, name: string, read: (found: MemberRecord, app: TestApp) => Token): Field {
  return {
    name: `${member} ${name}`,
    member,
    ...(name !== 'name' && { record: member }),
    read: (app) => {
      const found = findMember(app, member)
      return found && read(found, app)
    },
  }
}

/** Long before every period, and apart: a phase that cut another record short would be an edit that nobody notes. */
const PHASE_STARTS = { pregnancy: new Date(2020, 0, 1).getTime(), noPeriod: new Date(2022, 0, 1).getTime() }

/** Each can be chosen once: an edit is known by its token. */
const MODES = [RecordMode.Health, RecordMode.NoPeriod, RecordMode.Pregnancy]

/** What an account keeps to itself, also when it is about a shared member. */
const OWN_EDITS: readonly Edit['what'][] = ['food', 'pattern', 'reminder', 'addMember', 'order']

/** What the phones held before that is older. */
const FIRST_EDIT = new Date('2026-03-15').getTime()
/** The day after these is the end that the period had. */
const DAYS_TO_END_ON = 4

const isNormal = (record?: MemberRecord) => record?.status === RecordStatus.Normal
const ignore = () => undefined
const EVERY_STATEMENT = /^(?!rollback)/

/** Somebody with a phone, to whom things happen, and who notes each edit that the phone has answered. */
export class Owner {
  private readonly endsOfFaults: (() => void)[] = []
  private readonly seen: Seen = new Map()
  private backup: { appVer: string; records: string } | undefined

  constructor(
    public app: TestApp,
    /** That of all phones. */
    private readonly ledger: Ledger,
    private readonly shared?: SharedMember,
  ) {}

  async take(step: Step): Promise<void> {
    const { phone, SyncService: sync, LoginService: login } = this.app
    if (step.kind === 'network') this.endsOfFaults.push(this.disturb(step))
    else if (step.kind === 'fullDisk')
      this.endsOfFaults.push(phone.failStatements(EVERY_STATEMENT, { ...step, times: 2 }))
    else if (step.kind === 'kill' || !login.isDataLoaded()) await this.kill(step.kind === 'kill' ? step.skip : 0)
    else if (step.kind === 'wait') await passTime(step.ms)
    else if (!login.isLogin()) login.loginByType('wechat').catch(ignore)
    else if (step.kind === 'edit') await this.edit(step)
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
    await whileTimePasses(this.app.SyncService.openSync())
  }

  /** She lets a friend write for the shared member, or no longer. Answers whether the phone has stored that. */
  async allow(friend: number, writable: boolean): Promise<boolean> {
    const { MemberService: members, LoginService: login } = this.app
    if (!login.isDataLoaded() || !login.isLogin() || !this.shared) return false
    const { key } = this.shared
    const saved = await members.updateMemberWritable(key, '', writable, friend).catch(ignore)
    await passTime(7)
    return !!saved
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

  private async edit(edit: Edit): Promise<void> {
    for (const ledger of [this.ledger, this.shared?.ledger]) ledger?.look(this.app, this.seen)
    const all = this.app.MemberService.getReadableMembers()
    const chosen = all[edit.member % all.length]
    const edited = chosen && (await this.write(edit, chosen).catch(ignore))
    if (edited) this.ledgerOf(edit, chosen).note(...edited, this.seen)
  }

  private ledgerOf({ what }: Edit, { recordKey }: MemberRecord): Ledger {
    return this.shared?.key === recordKey && !OWN_EDITS.includes(what) ? this.shared.ledger : this.ledger
  }

  private async write(edit: Edit, chosen: MemberRecord): Promise<Edited | undefined> {
    const { what, day } = edit
    const { MemberService: members, EventService: events, PeriodService: periods, SettingService: settings } = this.app
    const { recordKey } = chosen
    const member = nameMember(this.app, chosen)
    const now = Date.now()
    const time = DateTimeUtil.addDays(now, -40 * day)

    switch (what) {
      case 'log': {
        const logged = await events.addEventValue(EventType.Weight, time, { time: now, value: 50 }, recordKey)
        const isLogged = ({ detail }: DayEventRecord) => detail.values?.some((value) => value.time === now)
        return [
          {
            name: `value ${now}`,
            member,
            record: logged?.recordKey,
            read: (app) => app.EventService.getRecords('events').some(isLogged),
          },
          true,
        ]
      }
      case 'period': {
        members.refuseIfReadOnly(recordKey)
        const stored = periods.getPeriodByDate(time, recordKey)
        const period = stored ? { ...stored, status: RecordStatus.Deleted } : newPeriod(periods, time, time, recordKey)
        const saved = await periods.saveRecord('periods', { ...period, extra: { beginTime: now }, updateTime: now })
        const read = (app: TestApp) => find(app, 'periods', saved.recordKey)?.extra.beginTime
        return [{ name: `period ${saved.recordKey}`, member, record: saved.recordKey, read }, now]
      }
      case PhaseType.Pregnancy:
      case PhaseType.NoPeriod:
        return this.editPhase(chosen, what, day === 0)
      case 'periodEnd': {
        const period = periods.getPeriods(recordKey).find(({ createTime }) => createTime < FIRST_EDIT)
        if (!period) return undefined
        const field: Field = {
          name: `end of ${period.recordKey}`,
          member,
          record: period.recordKey,
          read: (app) => find(app, 'periods', period.recordKey)?.endDate,
        }
        const dayNumber = this.ledgerOf(edit, chosen).countEdits(field)
        if (dayNumber >= DAYS_TO_END_ON) return undefined
        const end = DateTimeUtil.addDays(DateTimeUtil.parseDateStr(period.beginDate), dayNumber)
        return [field, (await periods.stopPeriod(end, recordKey)).endDate]
      }
      case 'mode': {
        const field = fieldOf(member, 'mode', ({ setting }) => setting.recordMode)
        const mode = MODES[this.ledgerOf(edit, chosen).countEdits(field)]
        const { ok } = mode ? await members.changeRecordMode(chosen, mode) : { ok: false }
        return ok ? [field, mode] : undefined
      }
      case 'order': {
        await members.saveSortKey(recordKey, now)
        return [fieldOf(member, 'order', (found, app) => app.MemberService.getSortKey(found)), now]
      }
      case 'food': {
        await settings.updateSetting('customFood', (food) => [...food, String(now)])
        return [
          { name: `food ${now}`, read: (app) => app.SettingService.getSetting('customFood').includes(String(now)) },
          true,
        ]
      }
      case 'pattern':
        await settings.updateSetting('theme', (theme) => ({ ...theme, homeIcon: String(now) }))
        return [{ name: 'pattern', read: (app) => app.SettingService.getSetting('theme').homeIcon }, String(now)]
      case 'reminder': {
        const entry = { on: false, times: [{ preDays: 1, time: String(now) }] }
        await settings.updateSetting('notifySetting', (stored) => ({
          ...stored,
          members: { ...stored.members, [recordKey]: entry },
        }))
        return [
          fieldOf(
            member,
            'reminder',
            (found, { SettingService }) =>
              SettingService.getSetting('notifySetting').members?.[found.recordKey]?.times?.[0]?.time,
          ),
          String(now),
        ]
      }
      case 'addMember': {
        const added = await members.saveMember(members.newMember(MemberType.Local, String(now)))
        return [fieldOf(added.recordKey, 'name', ({ name }) => name), String(now)]
      }
      case 'restore':
        await this.restore()
        return undefined
      case 'deleteMember':
        if (members.isMe(chosen) || recordKey === this.shared?.key) return undefined
        await members.deleteMember(chosen)
        return [{ name: `${member} gone`, read: (app) => !isNormal(findMember(app, member)) }, true]
      case 'weight':
        await members.updateMemberSetting(recordKey, 'weightTarget', now)
        return [fieldOf(member, 'weight', ({ setting }) => setting.weightTarget), now]
      default:
        if (members.isFromNetwork(chosen)) return undefined
        await members.updateMember(recordKey, (stored) => ({ ...stored, name: String(now) }))
        return [fieldOf(member, 'name', ({ name }) => name), String(now)]
    }
  }

  /** The first time a backup is made, and from then on restored: it may bring back nothing that has been changed since. */
  private async restore(): Promise<void> {
    const { phone, BackupService: backups } = this.app
    if (this.backup) {
      phone.network.answer('getBackupData', { backup: this.backup }, { times: 1 })
      await backups.recoverFromServer(1)
    } else {
      this.backup = { appVer: '3.2.0', records: JSON.stringify(listRecords(this.app)) }
    }
  }

  /** Starts the phase; if she has it already, deletes it or changes its time. */
  private async editPhase(member: MemberRecord, type: PhaseType, deletes: boolean): Promise<Edited | undefined> {
    const periods = this.app.PeriodService
    const { recordKey } = member
    const start = PHASE_STARTS[type]
    const stored = periods.getPhaseContextByDate(recordKey, type, start).cur
    const { ok, data } = await (!stored
      ? periods.command((change) => periods.putPhaseStart(change, recordKey, type, start, {}))
      : deletes
        ? periods.deletePhase(recordKey, stored.recordKey)
        : periods.updatePhaseBoundaryTime(recordKey, stored.recordKey, 'start', Date.now()))
    const phase = stored ?? data?.record
    if (!ok || !phase) return undefined
    const field = (name: string, read: (record: PhaseRecord) => Token): Field => ({
      name: `${phase.recordKey} ${name}`,
      member: nameMember(this.app, member),
      record: phase.recordKey,
      read: (app) => {
        const found = find(app, 'phases', phase.recordKey)
        return found && read(found)
      },
    })
    if (stored && deletes) return [field('status', ({ status }) => status), RecordStatus.Deleted]
    const beginTime = find(this.app, 'phases', phase.recordKey)?.extra.beginTime
    return [field('time', ({ extra }) => extra.beginTime), beginTime]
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
