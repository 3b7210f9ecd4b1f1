import { expect, test } from 'vitest'

import { startTestApp } from '@/shell/testing/startTestApp'

// Files in use carry these definitions, and no table is ever altered: a change here needs a new table.
test('a new file has the tables that existing files have', async () => {
  const { phone } = await startTestApp()
  const schema = phone.database
    .prepare("select sql from sqlite_master where name not like 'sqlite%' order by name")
    .all()
  await expect(schema.map(({ sql }) => `${String(sql)};\n`).join('')).toMatchFileSnapshot('./schema.sql')
})
