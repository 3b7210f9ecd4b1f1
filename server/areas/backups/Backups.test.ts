/*
 * Runs against a test server and checks by the endpoints that a matching new account gets its
 * samples, that list and content agree, and that another account cannot read them.
 */
import { expect, test } from 'vitest'

import { Caller } from '../../testing/Caller.ts'
import { createTestServer } from '../../testing/testServer.ts'

test('an account named "backup…" starts with one backup of each format, which nobody else can read', async () => {
  const server = createTestServer()
  // The hole drops a second caller with the same name. The count below would be 4 if it had
  // brought another pair.
  const [ann, , bea] = [new Caller(server, 'backup-ann'), new Caller(server, 'backup-ann'), new Caller(server, 'bea')]
  expect([await ann.call('getBackupCount'), await bea.call('getBackupCount')]).toEqual([{ count: 2 }, { count: 0 }])
  expect(await ann.streams()).toEqual([])

  const { backups } = await ann.call<{ backups: { id: number; digest: string }[] }>('getBackupInfos')
  const read = (caller: Caller, backupId: number) =>
    caller.call<{ backup: { appVer: string; records: string } }>('getBackupData', { backupId })
  const [old, current] = await Promise.all(backups.map(async ({ id }) => (await read(ann, id)).backup))
  expect([old?.appVer, current?.appVer]).toEqual(['2.9.0', '3.2.0'])
  expect(JSON.parse(old!.records).periods).toHaveLength(JSON.parse(backups[0]!.digest).periods)
  expect(JSON.parse(current!.records)[0]).toMatchObject({ recordType: 'member', record: { ownerId: ann.userId } })
  // The id exists, but the query also asks for its owner, so it looks unknown to her.
  await expect(read(bea, backups[0]!.id)).rejects.toThrow('unknown backupId')
})
