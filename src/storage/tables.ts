import type { BaseRecord, RecordTypes } from '@/framework/catalogue'

import { type Column, parseColumn, type Table } from './database/table'

// Tables are never altered: a file keeps the definitions it was created with, "varchat" included.

const emptyObject = () => ({})
const emptyList = () => []

/** Every table starts with the columns of a record's identity and ends with its two times. */
function defineTable<T extends BaseRecord>(
  name: string,
  ownColumns: Table<T>['columns'],
  { userIdType = 'Integer', integer = 'Integer' } = {},
): Table<T> {
  const time: Column = { type: 'BIGINT not null' }
  return {
    name,
    columns: {
      id: { type: 'Integer primary key AUTOINCREMENT' },
      userId: { type: `${userIdType} not null default 0`, batchDefault: 0 },
      recordKey: { type: 'varchar(64) not null' },
      ownerId: { type: `${integer} not null default 0`, batchDefault: 0 },
      status: { type: `${integer} not null default 1`, batchDefault: 1 },
      ...ownColumns,
      createTime: time,
      updateTime: time,
    },
  }
}

export const settingsTable = defineTable<RecordTypes['settings']>('settings_v2', {
  module: { type: "varchar(32) not null default 'app'", batchDefault: 'app' },
  fieldKey: { type: 'varchar(64) not null' },
  value: { type: 'TEXT not null', json: () => null },
})

export const notifyRecordsTable = defineTable<RecordTypes['notifyRecords']>(
  'notify_records',
  {
    events: { type: 'text not null', json: emptyList },
    extra: { type: 'TEXT not null', json: emptyObject },
  },
  { integer: 'integer' },
)

export const eventsTable: Table<RecordTypes['events']> = {
  ...defineTable<RecordTypes['events']>('events_v2', {
    memberKey: { type: 'varchar(64) not null' },
    eventDate: { type: 'varchat(32) not null' },
    eventType: { type: 'integer not null default 0' },
    detail: { type: 'TEXT not null', json: emptyObject },
    extra: { type: 'text not null', json: emptyObject },
  }),
  dateColumn: 'event_date',
  // Written out for speed: the start makes twenty thousand of these.
  unpack: (cells) => ({
    id: cells[0],
    userId: cells[1],
    recordKey: cells[2],
    ownerId: cells[3],
    status: cells[4],
    memberKey: cells[5],
    eventDate: cells[6],
    eventType: cells[7],
    detail: parseColumn('detail', cells[8], emptyObject),
    extra: cells[9] === '{}' ? {} : parseColumn('extra', cells[9], emptyObject),
    createTime: cells[10],
    updateTime: cells[11],
  }),
}

export const periodsTable: Table<RecordTypes['periods']> = {
  ...defineTable<RecordTypes['periods']>('periods_v2', {
    memberKey: { type: 'varchar(64) not null' },
    beginDate: { type: 'varchat(32) not null' },
    endDate: { type: 'varchat(32) not null' },
    extra: { type: 'text not null', json: emptyObject },
  }),
  // Other devices expect this list on every period that sync sends them.
  complete: (period) => void Object.assign(period, { detail: [] }),
}

export const membersTable = defineTable<RecordTypes['members']>(
  'members_v2',
  {
    memberType: { type: 'varchar(32) not null' },
    avatarKey: { type: 'varchar(64)' },
    avatarUri: { type: 'varchar(255)' },
    name: { type: 'varchar(128) not null', batchDefault: '' },
    sort: { type: 'float not null default 1000', batchDefault: 1000 },
    networkInfo: { type: 'text', json: emptyObject },
    setting: { type: 'text', json: emptyObject },
    members: { type: 'text', json: emptyList },
    extra: { type: 'text', json: emptyObject },
  },
  { userIdType: 'integer', integer: 'integer' },
)

export const phasesTable = defineTable<RecordTypes['phases']>('phases', {
  memberKey: { type: 'varchar(64) not null' },
  phaseType: { type: 'varchar(32) not null' },
  startDate: { type: 'varchar(32) not null' },
  endDate: { type: 'varchar(32)' },
  extra: { type: 'text not null', json: emptyObject },
})
