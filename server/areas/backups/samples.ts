/*
 * Builds two sample backups from one row of twelve cycle starts, the older six in the old format
 * and the newer six in the current one. All times are counted back from `now`, so the same `now`
 * and user give the same samples. Each builder derives its periods, events and digest from the
 * starts it is handed, which must be in ascending order and not empty.
 */
import { DAY_MS, dateOf } from '../../Clock.ts'

export interface Backup {
  createTime: number
  device: string
  appVer: string
  /** From version 3.0.0 on a list of sync records; before it an object of the old tables. */
  records: unknown
  /** How many records of each kind it holds. */
  digest: Record<string, number>
}

/**
 * Used both for the distance between the starts and for the cycle length in the settings, so that
 * the two agree.
 */
const CYCLE_DAYS = 29
const EventType = { Weight: 1, BodySymptom: 10, Diary: 11 }

/** Half a year in each format, the one following the other, so that restoring both gives one history. */
export function sampleBackups(userId: number, now: number): Backup[] {
  // Cycle 0 starts 12 + 11 * 29 = 331 days ago and cycle 11 starts 12 days ago. As a backup is
  // dated 7 days after its last start, even the newer one lies 5 days in the past.
  const starts = Array.from({ length: 12 }, (_, cycle) => now - (12 + (11 - cycle) * CYCLE_DAYS) * DAY_MS)
  return [oldFormat(starts.slice(0, 6)), currentFormat(starts.slice(6), userId)]
}

function oldFormat(starts: number[]): Backup {
  const stamps = (time: number) => ({ del: false, extra: {}, createdTime: time, updatedTime: time })
  // Each value gets its own time, one millisecond after the one before.
  const event = (time: number, eventType: number, values: number[]) => ({
    ...stamps(time),
    eventTime: time,
    eventType,
    detail: { values: values.map((value, index) => ({ time: time + index, value })) },
  })
  // Four days after the start makes five days with both ends counted, as `durationDays` says.
  const periods = starts.map((time) => ({ ...stamps(time), beginTime: time, endTime: time + 4 * DAY_MS }))
  // The weight falls from 56 to 54.75 over six cycles. The current format goes on at 54.5 and
  // rises to 55.75.
  const events = starts.flatMap((time, cycle) => [
    // The value 0 has since moved to another type, and 1 has stayed.
    event(time + DAY_MS, EventType.BodySymptom, [0, 1]),
    event(time + 2 * DAY_MS, EventType.Weight, [56 - cycle / 4]),
  ])
  const settings = {
    themeKey: 'round-rect',
    weightUnit: 'kg',
    init_settings: { periodDaysSet: true, periodDays: CYCLE_DAYS, durationDaysSet: true, durationDays: 5 },
  }
  return {
    createTime: starts.at(-1)! + 7 * DAY_MS,
    device: 'Sample-Phone 2',
    appVer: '2.9.0',
    records: { settings, periods, events },
    digest: { periods: periods.length, events: events.length },
  }
}

function currentFormat(starts: number[], userId: number): Backup {
  // The key is made of the time, so two records of one account must not share a time.
  const base = (time: number) => ({
    id: 0,
    userId,
    ownerId: userId,
    recordKey: `${time}@${userId}`,
    status: 1,
    extra: {},
    createTime: time,
    updateTime: time,
  })
  // One day before the first start, so that its key differs from that of the first period. `extra`
  // must come after the spread, or the empty one would win.
  const me = {
    ...base(starts[0]! - DAY_MS),
    memberType: 'local',
    name: 'Me',
    sort: 1000,
    networkInfo: {},
    setting: { recordMode: 'period', periodDays: CYCLE_DAYS, durationDays: 5 },
    members: [],
    extra: { initKey: 'me' },
  }
  const memberKey = me.recordKey
  const event = (time: number, eventType: number, value: number | string) => ({
    ...base(time),
    memberKey,
    eventDate: dateOf(time),
    eventType,
    detail: { values: [{ time, value }] },
  })
  const periods = starts.map((time) => ({
    ...base(time),
    memberKey,
    beginDate: dateOf(time),
    endDate: dateOf(time + 4 * DAY_MS),
  }))
  const events = [
    ...starts.map((time, cycle) => event(time + 2 * DAY_MS, EventType.Weight, 54.5 + cycle / 4)),
    event(starts.at(-1)! + DAY_MS, EventType.Diary, 'A quiet day with tea.'),
  ]
  const ofType = (recordType: string, records: object[]) =>
    records.map((record) => ({ streamKey: memberKey, module: 'app', recordType, record }))
  // The member comes first. The digest leaves it out: 6 periods and 7 events, though `records` has
  // 14 entries.
  return {
    createTime: starts.at(-1)! + 7 * DAY_MS,
    device: 'Sample-Phone 3',
    appVer: '3.2.0',
    records: [...ofType('member', [me]), ...ofType('period', periods), ...ofType('event', events)],
    digest: { periods: periods.length, events: events.length },
  }
}
