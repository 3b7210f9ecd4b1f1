/*
 * Starts a test app with a `fetch` of its own, and checks what `ServerService` sends and how it
 * reads the answers. `startWithServer` wraps the given data in the same success envelope for every
 * request, and records the endpoint with the decoded form. Most cases then make a call and compare
 * its result, its failure or the recorded requests. The tests of a missing or silent network start
 * the app themselves.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'

import { startTestApp } from '@/shell/testing/startTestApp'

import type { ServerService } from './ServerService'

type Call = (server: ServerService) => Promise<unknown>

async function startWithServer(data: unknown) {
  const requests: Record<string, string | undefined>[] = []
  const app = await startTestApp({
    fetch: async (url, init) => {
      const request = new Request(url, init)
      // Form fields come back as texts, so a number or a record has to be compared in its text
      // form, or parsed first.
      const params = Object.fromEntries(new URLSearchParams(await request.text()))
      const endpoint = request.url.split('/').pop()
      // Another service asks for these at every load.
      if (endpoint !== 'getVeltoApps') requests.push({ endpoint, ...params })
      return Response.json({ code: 0, data })
    },
  })
  return { app, server: app.ServerService, requests }
}

beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}))

test('user actions wait until the install is known, then go out in order', async () => {
  const { app, server, requests } = await startWithServer({})
  // From here until the reload the service holds user actions back: the call below answers
  // `pending`, and no request is recorded.
  server.destroy()
  expect(await server.saveUserAction('TrapException', { isFetal: true })).toBe('pending')
  await server.saveUserAction('AppIndexLoaded')
  expect(requests).toEqual([])

  await app.reload()
  // The check is repeated until both requests have been recorded, so it does not depend on the
  // reload waiting for them.
  await vi.waitFor(() => expect(requests).toHaveLength(2))
  const base = {
    endpoint: 'saveUserAction',
    platform: 'android',
    userUUID: server.getUserUUID(),
    device: 'Generic-Browser',
  }
  // The comparison covers every field, so it also shows that a user action carries neither a
  // `sign` nor an `accessToken`.
  expect(requests).toEqual([
    { ...base, action: 'TrapException', args: '{"isFetal":true}' },
    { ...base, action: 'AppIndexLoaded', args: '{}' },
  ])
})

test('without a network a user action is dropped, and any other call fails', async () => {
  const { ServerService: server } = await startTestApp()
  await expect(server.saveUserAction('AppIndexLoaded')).resolves.toBeUndefined()
  await expect(server.fetchInviteCode('key')).rejects.toThrow('Network connection failed')
})

test('an upload of all her records may take ten minutes, and any other report half a minute', async () => {
  // This `fetch` never settles, so only a deadline can end a call. The timers are faked after the
  // app has started, but before the calls below set their deadlines.
  const app = await startTestApp({ fetch: () => new Promise(() => {}) })
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const ended: string[] = []
  for (const action of ['UploadDebugInfo', 'AppIndexLoaded'] as const) {
    // A user action resolves even when its request has failed, so `then` alone is enough to note
    // its end.
    void app.ServerService.saveUserAction(action).then(() => ended.push(action))
  }
  // The ordinary report ends at 30,000 ms. The 570,000 ms that follow make 600,000 in all, which
  // is the ten minutes of the upload.
  await vi.advanceTimersByTimeAsync(30_000)
  expect(ended).toEqual(['AppIndexLoaded'])
  await vi.advanceTimersByTimeAsync(570_000)
  expect(ended).toEqual(['AppIndexLoaded', 'UploadDebugInfo'])
})

// The second column is the envelope's `data`; an undefined one vanishes from the JSON, which
// leaves just the code. A missing list is read as an empty one and a missing flag as false, while
// a key or code that is a record instead of a text gives undefined.
test.each<[string, unknown, Call, unknown]>([
  ['cancelAccount', undefined, (server) => server.cancelAccount(), 'success'],
  ['querySyncStreams', {}, (server) => server.querySyncStreams(), []],
  ['shouldForceUnlock', {}, (server) => server.shouldForceUnlock(), false],
  ['joinMemberInvite', { memberKey: 'key' }, (server) => server.joinMemberInvite('code'), 'key'],
  ['joinMemberInvite', { memberKey: {} }, (server) => server.joinMemberInvite('code'), undefined],
  ['fetchInviteCode', { inviteCode: { inviteCode: {} } }, (server) => server.fetchInviteCode('key'), undefined],
  ['userAPILimit', null, (server) => server.userAPILimit('api'), null],
])('%s is signed, and reads the answer %j', async (endpoint, data, call, result) => {
  const { server, requests } = await startWithServer(data)
  expect(await call(server)).toEqual(result)
  // An array matches only at the same length, so this also proves that the call made exactly one
  // request.
  expect(requests).toMatchObject([{ endpoint, sign: expect.stringMatching(/^[0-9a-f]{32}$/) }])
  expect(requests[0]).not.toHaveProperty('accessToken')
})

// How much may be missing depends on the method: `querySyncStreams` takes an empty record, as the
// table above shows, but fails on null, while `getBackupInfos` fails on the empty record too.
test.each<[unknown, string, Call]>([
  [null, 'get response error', (server) => server.querySyncStreams()],
  [{}, 'get response error', (server) => server.getBackupInfos()],
  [{ records: 'none' }, 'get response error', (server) => server.image2Records('month', 'AAAA')],
  [{}, 'get response error', (server) => server.refreshLoginInfo('union')],
  [{ needLogin: true }, 'relogin', (server) => server.refreshLoginInfo('union')],
])('the answer %j fails with "%s"', async (data, message, call) => {
  await expect(call((await startWithServer(data)).server)).rejects.toThrow(message)
})

test("a provider's records travel as JSON texts, and one that does not parse stays a text", async () => {
  const loginStatus = { isLogin: true, accessToken: 'token' }
  const provider = { loginType: 'apple', isLogin: true, loginTime: 1, logoutTime: 0 } as const
  const { server, requests } = await startWithServer({
    userLoginInfo: { loginStatus, loginTypeInfo: [{ ...provider, userInfo: '{"name":"Ann"}', authInfo: '{broken' }] },
  })
  const answer = await server.updateLoginInfo('apple', { ...provider, userInfo: {}, authInfo: { code: 1 } })
  // After one parse, `userInfo` and `authInfo` are still texts: they were turned into JSON before
  // the whole provider was.
  expect(JSON.parse(requests[0]!.loginInfo!)).toEqual({ ...provider, userInfo: '{}', authInfo: '{"code":1}' })
  // On the way back each of the two is parsed by itself, so the broken `authInfo` does not cost
  // the readable `userInfo`.
  expect(answer).toEqual({
    loginStatus,
    loginTypeInfo: [{ ...provider, userInfo: { name: 'Ann' }, authInfo: '{broken' }],
  })
})

test('an audit speaks in digests', async () => {
  // The same record in both vocabularies. The short names travel, and the method translates in
  // both directions, so its caller sees the long ones only.
  const digest = { mod: 'app', type: 'period', key: 'key', time: 5 }
  const record = { module: 'app', recordType: 'period', recordKey: 'key', updateTime: 5 }
  const { server, requests } = await startWithServer({ needRecords: [digest] })
  expect(await server.auditSyncRecords('stream', [record])).toEqual({ needRecords: [record] })
  expect(JSON.parse(requests[0]!.digests!)).toEqual([digest])
})

test('an empty picture is not sent', async () => {
  const { server, requests } = await startWithServer({})
  // The empty list and the zero counts are made up without the server, since no request is
  // recorded below.
  expect(await server.image2Records('month', '')).toEqual({ records: [], usageCount: 0, limitCount: 0 })
  expect(requests).toEqual([])
})
