/*
 * Takes two accounts through the daily picture quota on one server, whose clock the test sets by
 * hand.
 */
import { expect, test } from 'vitest'

import { Caller } from '../testing/Caller.ts'
import { createTestServer } from '../testing/testServer.ts'

const jpeg = { type: 'month', imageBase64: Buffer.from([0xff, 0xd8, 0xff, 0xe0]).toString('base64') }
const quota = { api: 'tessamoor_llm_image' }

test('pictures are counted per account and day, up to the limit; what is no JPEG costs nothing', async () => {
  const server = createTestServer()
  server.clock.set(new Date('2026-03-15T23:00').getTime())
  const [ann, bea] = [new Caller(server, 'ann'), new Caller(server, 'bea')]
  // 29 is one below the limit of 30, so a single accepted picture reaches it.
  server.pictureImport.setUsage(ann.userId, 29)

  await expect(ann.call('image2Records', { ...jpeg, imageBase64: 'iVBORw0KGgo=' })).rejects.toThrow('no JPEG')
  expect(await ann.call('image2Records', jpeg)).toMatchObject({
    records: [{}, {}, { beginDate: '2026-02-23', endDate: '2026-02-27' }],
    usageCount: 30,
    limitCount: 30,
  })
  await expect(ann.call('image2Records', jpeg)).rejects.toThrow('daily limit')
  expect(await bea.call('userAPILimit', quota)).toEqual({ usageCount: 0, limitCount: 30 })

  // Only an hour and a minute have passed, but the date has changed, and the count goes by the
  // date.
  server.clock.set(new Date('2026-03-16T00:01').getTime())
  expect(await ann.call('userAPILimit', quota)).toEqual({ usageCount: 0, limitCount: 30 })
})
