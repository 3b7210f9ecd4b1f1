import { readFileSync } from 'node:fs'
import { join } from 'node:path'

import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import type { History } from '@/shell/testing/History'
import { createTestServer, startTestApp } from '@/shell/testing/startTestApp'
import { TestPhone } from '@/shell/testing/TestPhone'

/** What the files in use hold. */
const schema = readFileSync(join(import.meta.dirname, 'schema.sql'), 'utf8')

const history = {
  account: { sync: true },
  periods: [-30],
  phases: [{ type: 'noPeriod', start: -10 }],
  events: [{ day: -1, event: EventType.Weight, value: 55 }],
} satisfies History

test('a new file has the tables of the files in use, and any new one is added to "schema.sql"', async () => {
  const { phone, SyncService: sync } = await startTestApp({ server: createTestServer(), history })
  await sync.untilSynced()
  const created = phone.database
    .prepare("select name, sql from sqlite_master where name not like 'sqlite%' order by name")
    .all()
    .map(({ name, sql }) => ({ name: String(name), definition: `${String(sql)};\n` }))
  const isKnown = ({ name }: { name: string }) => schema.includes(` ${name} `)
  const list = (some: typeof created) => some.map(({ definition }) => definition)

  // No table is ever altered. A new field of a record goes into its column "extra".
  expect(list(created.filter(isKnown)).toSorted()).toEqual(schema.split(/(?<=;\n)/).toSorted())
  await expect(schema + list(created.filter((each) => !isKnown(each))).join('')).toMatchFileSnapshot('./schema.sql')
})

test('a file in use takes and gives back every kind of record', async () => {
  const phone = new TestPhone({ server: createTestServer() })
  phone.database.exec(schema)
  const app = await startTestApp({ phone, history })
  await app.SyncService.untilSynced()
  const { manager } = await app.restart()
  const lists = ['settings', 'members', 'periods', 'phases', 'events'] as const
  expect(lists.filter((key) => !manager.services.SettingService.getRecords(key).length)).toEqual([])
})
