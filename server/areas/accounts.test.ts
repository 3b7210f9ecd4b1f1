/*
 * Tests signing in, binding, renewal and deletion of accounts, with reviews and unlocks, against a
 * fresh server for each test. Requests go through `send` where the answer describes a session, and
 * otherwise through `call` or a `Caller`. Several cases repeat a request with an old token, as a
 * client does whose answer was lost, and some read the tables directly to see what is left.
 */
import { mkdtempDisposableSync, readFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

import { beforeEach, expect, test } from 'vitest'

import type { Backend } from '../backend.ts'
import { Caller, row } from '../testing/Caller.ts'
import { call, createTestServer } from '../testing/testServer.ts'

interface LoginAnswer {
  userLoginInfo: {
    loginStatus: { userId: number; accessToken: string }
    loginTypeInfo: { loginType: string; userInfo: string }[]
  }
}

let server: Backend
// `void` keeps the hook from returning the server, since vitest takes a function returned by
// `beforeEach` for a cleanup.
beforeEach(() => void (server = createTestServer()))

const entry = (loginType: string, userInfo: object, authInfo = {}, isLogin = true) => ({
  loginType,
  loginInfo: { isLogin, userInfo: JSON.stringify(userInfo), authInfo: JSON.stringify(authInfo) },
})
const email = (address: string, password: string) => entry('email', { email: address }, { password })
const apple = entry('apple', { user: 'ann' })
const unbind = (loginType: string) => entry(loginType, {}, {}, false)

async function send(params: object, endpoint = 'updateLoginInfo') {
  const { loginStatus, loginTypeInfo } = (await call<LoginAnswer>(server, endpoint, params)).userLoginInfo
  return { ...loginStatus, loginTypeInfo, bound: loginTypeInfo.map(({ loginType }) => loginType) }
}

test('the first sign-in by e-mail sets the password; a restart keeps it and the tokens, none in the clear', async () => {
  // `using` deletes the folder when the test ends, also when it fails.
  using folder = mkdtempDisposableSync(join(tmpdir(), 'tessamoor-server-'))
  const file = join(folder.path, 'server.db')
  server = createTestServer(file)
  const first = await send(email('ann@example.com', 'her secret'))
  server.database.close()

  server = createTestServer(file)
  await expect(send(email('ann@example.com', 'a guess'))).rejects.toThrow('wrong password')
  // The space and the capitals do not matter: this must reach the same account.
  const second = await send(email(' Ann@Example.com', 'her secret'))
  expect(second.userId).toBe(first.userId)
  expect(second.accessToken).not.toBe(first.accessToken)
  // Neither the restart nor the second sign-in ends the first token.
  await expect(call(server, 'getBackupCount', { accessToken: first.accessToken })).resolves.toEqual({ count: 0 })
  server.database.close()

  expect(JSON.stringify(second)).not.toContain('her secret')
  for (const secret of ['her secret', first.accessToken]) expect(readFileSync(file).includes(secret)).toBe(false)
})

test('after ten wrong passwords an address waits ten minutes, and no other does', async () => {
  await send(email('ann@example.com', 'her secret'))
  // All ten are answered as wrong, for the limit is checked before each guess is counted: the
  // tenth finds a count of 9, the next one 10.
  for (let guess = 0; guess < 10; guess++) {
    await expect(send(email('ann@example.com', `${guess}`))).rejects.toThrow('wrong password')
  }
  // The right password does not help during the pause, nor does another spelling of the address.
  await expect(send(email('Ann@example.com', 'her secret'))).rejects.toThrow('too many wrong passwords')
  await send(email('bea@example.com', 'another'))
  server.clock.set(Date.now() + 11 * 60_000)
  await send(email('ann@example.com', 'her secret'))
})

test('a token binds and unbinds, but neither the last sign-in nor that of another account', async () => {
  const { userId, accessToken } = await send(apple)
  const stranger = await send(entry('google', { id: 'bea' }))
  expect(stranger.userId).not.toBe(userId)

  await expect(send({ accessToken, ...unbind('apple') })).rejects.toThrow('the last sign-in')
  await expect(send({ accessToken, ...entry('google', { id: 'bea' }) })).rejects.toThrow('此登录方式已经存在关联账号')
  // Another `user` of a kind that is bound already. An account holds one of each kind.
  await expect(send({ accessToken, ...entry('apple', { user: 'bea' }) })).rejects.toThrow('bound already')

  const wechat = entry('wechat', { openId: 'ann' })
  expect(await send({ accessToken, ...wechat })).toMatchObject({ userId, accessToken, bound: ['apple', 'wechat'] })
  expect(await send({ accessToken, ...unbind('apple') })).toMatchObject({ userId, bound: ['wechat'] })
  expect((await send(wechat)).userId).toBe(userId)
  // Unbound, the Apple sign-in belongs to nobody, so it makes a new account.
  expect((await send(apple)).userId).not.toBe(userId)
})

test.each([
  ['missing loginType', { loginInfo: apple.loginInfo }],
  ['invalid loginType', { ...apple, loginType: 'qq' }],
  ['unparsable loginInfo', { ...apple, loginInfo: '{' }],
  ['oversized loginInfo', entry('apple', { user: 'ann', fullName: 'a'.repeat(20_000) })],
  ['missing user', entry('apple', {})],
  ['invalid email', email('ann', 'secret')],
  ['missing password', email('ann@example.com', '')],
  ['missing accessToken', unbind('apple')],
  ['unknown accessToken', { ...apple, accessToken: 'made up' }],
])('a sign-in is refused with "%s", and makes no account', async (message, params) => {
  await expect(send(params)).rejects.toThrow(message)
  expect(server.database.all('select * from accounts')).toEqual([])
})

test.each(
  `cancelAccount renewAccount refreshLoginInfo queryReviewStatus shouldForceUnlock querySyncStreams checkLastSyncTime
  pullSyncRecords pushSyncRecords auditSyncRecords getBackupCount getBackupInfos getBackupData fetchInviteCode
  joinMemberInvite quitMemberInvite removeMemberInvite userAPILimit image2Records`.split(/\s+/),
)('%s needs a token', async (endpoint) => {
  // The call has no other parameters, so an endpoint that asked for one of them before the token
  // would fail with another message.
  await expect(call(server, endpoint)).rejects.toThrow('missing accessToken')
  await expect(call(server, endpoint, { accessToken: 'made up' })).rejects.toThrow('unknown accessToken')
})

test.each([
  ['cancelAccount', 0],
  ['renewAccount', 1],
])('%s ends every token and all that the account held, and its id is not used again', async (endpoint, left) => {
  // One name signs in to one account, so these are two tokens of the same account.
  const [ann, otherPhone] = [new Caller(server, 'backup-ann'), new Caller(server, 'backup-ann')]
  await ann.push(ann.key(1), row('period', ann.key(2)))
  await ann.call('fetchInviteCode', { memberKey: ann.key(1) })

  await ann.call(endpoint)
  await expect(otherPhone.streams()).rejects.toThrow('unknown accessToken')
  for (const table of ['streams', 'records', 'backups', 'invites']) {
    expect(server.database.all(`select * from ${table}`)).toEqual([])
  }
  // Cancelling deletes the sign-in with the account; renewing has moved it to the new one.
  expect(server.database.all('select * from sign_ins')).toHaveLength(left)
  // After a cancellation this sign-in makes the next account. After a renewal it finds the one
  // that the renewal made. Either way the id is one higher.
  expect(new Caller(server, 'backup-ann').userId).toBe(ann.userId + 1)
})

test('a renewed account is reached by the same password, and by no other', async () => {
  const { accessToken } = await send(email('ann@example.com', 'her secret'))
  const renewed = await send({ accessToken }, 'renewAccount')
  // The hash moved along with the sign-in, so the renewed account has not lost its password.
  await expect(send(email('ann@example.com', 'a guess'))).rejects.toThrow('wrong password')
  expect((await send(email('ann@example.com', 'her secret'))).userId).toBe(renewed.userId)
})

test('a renewal can be repeated until its answer is used, and then a late repetition erases nothing', async () => {
  const ann = new Caller(server, 'ann')
  // `send` leaves `ann` as she is, so each call repeats the old token.
  const renew = () => send({ accessToken: ann.accessToken }, 'renewAccount')
  await renew()
  // The tablet has a token of its own for the renewed account. Using that does not confirm the
  // renewal, which waits for the token it answered.
  const tablet = new Caller(server, 'ann')
  await tablet.push(tablet.key(1), row('period', tablet.key(2)))

  // The repetition ends the account of the first renewal, with the tablet's record, and makes a
  // third.
  const { userId, accessToken } = await renew()
  expect(server.database.all('select * from records')).toEqual([])
  expect(new Caller(server, 'ann').userId).toBe(userId)
  // The first use of the new token removes the note of the renewal, so the old token leads
  // nowhere.
  await call(server, 'querySyncStreams', { accessToken })
  await expect(renew()).rejects.toThrow('unknown accessToken')
})

test('whatever changes an account or a share can be asked for again, as after a lost answer', async () => {
  const [ann, bea] = [new Caller(server, 'ann'), new Caller(server, 'bea')]
  const memberKey = ann.key(1)
  await ann.push(memberKey, row('member', memberKey, { members: [] }))
  type Answer = { inviteCode: { inviteCode: string } }
  const { inviteCode } = (await ann.call<Answer>('fetchInviteCode', { memberKey })).inviteCode
  // The order matters: Bea must join before she can quit, and the cancellation comes last because
  // it ends Ann's token.
  const calls: [Caller, string, object][] = [
    [ann, 'updateLoginInfo', apple],
    [ann, 'updateLoginInfo', unbind('apple')],
    [bea, 'joinMemberInvite', { inviteCode }],
    [bea, 'quitMemberInvite', { memberKey }],
    [ann, 'removeMemberInvite', { memberKey, memberId: bea.userId }],
    [ann, 'cancelAccount', {}],
  ]
  for (const [caller, endpoint, params] of calls) {
    await caller.call(endpoint, params)
    await expect(caller.call(endpoint, params), endpoint).resolves.toBeTruthy()
  }
})

test('after a renewal whose answer was lost, the account can also be deleted', async () => {
  const ann = new Caller(server, 'ann')
  await ann.call('renewAccount')
  await ann.call('cancelAccount')
  // The last call finds the token among the cancellations and deletes nothing.
  await ann.call('cancelAccount')
  expect(server.database.all('select * from accounts')).toEqual([])
})

test('a refresh answers the chat profile as it is now, or asks for a sign-in', async () => {
  const { accessToken } = await send(apple)
  // Only Apple is bound, and a refresh needs the chat platform.
  await expect(call(server, 'refreshLoginInfo', { accessToken })).resolves.toEqual({ needLogin: true })

  await send({ accessToken, ...entry('wechat', { openId: 'ann' }) })
  server.signIns.chatProfiles.set('ann', { nickname: 'Annie' })
  const { loginTypeInfo } = await send({ accessToken }, 'refreshLoginInfo')
  // `apple` sorts before `wechat`, so the chat sign-in is at index 1.
  expect(JSON.parse(loginTypeInfo[1]!.userInfo)).toMatchObject({ nickname: 'Annie', unionid: expect.any(String) })
})

test('new content is reviewed first, and an id passes nothing but its own content', async () => {
  const [ann, bea] = [new Caller(server, 'ann'), new Caller(server, 'bea')]
  const review = async (caller: Caller, content: string, contentId: number) => {
    type Answer = { reviewStatus: { contentId: number; status: string } }
    return (await caller.call<Answer>('queryReviewStatus', { contentType: 'nickname', content, contentId }))
      .reviewStatus
  }
  // No row has the id 0, so this is new content.
  const { contentId, status } = await review(ann, 'Ann', 0)
  expect(status).toBe('reviewing')
  expect(await review(ann, 'Ann', contentId)).toEqual({ contentId, content: 'Ann', status: 'passed' })
  expect((await review(ann, 'Other', contentId)).status).toBe('reviewing')
  expect((await review(bea, 'Ann', contentId)).status).toBe('reviewing')
  // The set is read at each query, so content that has passed before can still be rejected.
  server.reviews.rejected.add('Ann')
  expect((await review(ann, 'Ann', contentId)).status).toBe('rejected')
})

test('an unlock is granted to one account', async () => {
  const [ann, bea] = [new Caller(server, 'ann'), new Caller(server, 'bea')]
  server.unlocks.grant(ann.userId)
  expect(await ann.call('shouldForceUnlock')).toEqual({ unlock: true })
  expect(await bea.call('shouldForceUnlock')).toEqual({ unlock: false })
})
