import { EventType } from '@/domain/events/EventType'
import type { TestPhone } from '@/shell/testing/TestPhone'
import type { OldData } from '@/storage/previousTables'

export const noon = (date: string): number => new Date(`${date}T12:00`).getTime()

/** Her two periods were entered in one millisecond, and a third was deleted. */
export const oldData: OldData = {
  settings: { weightUnit: 'jin', init_settings: { periodDaysSet: true, periodDays: 31 } },
  periods: [
    { beginTime: noon('2020-02-03'), endTime: noon('2020-02-07'), createdTime: 1000 },
    { beginTime: noon('2020-01-03'), endTime: noon('2020-01-07'), createdTime: 1000 },
    { beginTime: noon('2019-12-03'), endTime: noon('2019-12-07'), createdTime: 1000, del: true },
  ],
  events: [{ eventTime: noon('2020-01-04'), eventType: EventType.Weight, detail: { values: [{ value: 55 }] } }],
}

/** Gives the phone the tables of the previous version. */
export function storeOldData({ database }: TestPhone, { settings, periods, events }: OldData): void {
  const rest = 'detail text, del integer, created_time bigint, updated_time bigint, extra text'
  database.exec(`
    begin;
    create table setting (key text, value text, updated_time bigint);
    create table record (id integer primary key, begin_time bigint, end_time bigint, ${rest});
    create table event (id integer primary key, event_time bigint, event_type integer, ${rest});`)

  const addSetting = database.prepare('insert into setting values (?, ?, 1)')
  for (const [key, value] of Object.entries(settings)) addSetting.run(key, JSON.stringify(value))

  const add = (table: string) => {
    const statement = database.prepare(`insert into ${table} values (null, ?, ?, ?, ?, ?, ?, '{}')`)
    return (
      first = 0,
      second = 0,
      { detail = {}, del, createdTime = 0, updatedTime = 0 }: OldData['periods'][number],
    ) => statement.run(first, second, JSON.stringify(detail), del ? 1 : 0, createdTime, updatedTime)
  }
  const [addPeriod, addEvent] = [add('record'), add('event')]
  for (const row of periods) addPeriod(row.beginTime, row.endTime, row)
  for (const row of events) addEvent(row.eventTime, row.eventType, row)
  database.exec('commit')
}
