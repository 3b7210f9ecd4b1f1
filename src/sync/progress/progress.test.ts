import { expect, test } from 'vitest'

import { HOUR_MS } from '@/framework/dates/DateTimeUtil'
import type { TestApp } from '@/shell/testing/startTestApp'

import { PRIVATE, startWorld, syncAll, tick } from '../testing/phones'

const progressOf = (app: TestApp) => app.SyncService.getRunningState('syncProgress')
const recoveryOf = (app: TestApp) => app.SyncService.getRunningState('syncRecovery')
const failRound = (app: TestApp) => expect(app.SyncService.startSync()).rejects.toThrow()

test('switching on is one initial session, which shows a failure at once and names the members it brought', async () => {
  const { addPhone } = startWorld()
  await syncAll(await addPhone({ members: [{ name: 'Mia' }] }))
  const app = await addPhone({ account: { sync: false } })
  const { SyncService: sync, MemberService: members, phone } = app
  const startTime = Date.now()

  phone.network.refuse('pullSyncRecords', 'busy', { times: 1 })
  await expect(sync.openSync()).rejects.toThrow('busy')
  const failure = { retryCount: 1, error: 'busy', failureStreamKey: PRIVATE }
  expect(progressOf(app)).toMatchObject({ mode: 'initial', status: 'failed', startTime, ...failure })
  const { sessionId } = progressOf(app)
  expect(recoveryOf(app)).toEqual({ sessionId, hadLocalMembers: true, restoredMemberKeys: [], completed: false })

  await syncAll(app)
  expect(progressOf(app)).toMatchObject({
    sessionId,
    mode: 'none',
    lastMode: 'initial',
    status: 'success',
    error: null,
  })
  expect(recoveryOf(app)?.restoredMemberKeys.map((key) => members.getMember(key)?.name)).toEqual(['Mia'])

  sync.clearSyncRecovery(sessionId - 1)
  expect(recoveryOf(app)?.completed).toBe(true)
  await sync.shutdownSync()
  expect([progressOf(app).status, recoveryOf(app)]).toEqual(['idle', null])
})

test.each([{ failsFirst: false }, { failsFirst: true }])(
  'the member that is made for an empty account was not restored (%o)',
  async ({ failsFirst }) => {
    const app = await startWorld().addAnonymousPhone()
    app.LoginService.setMergeQuestion(async () => false)
    if (failsFirst) app.phone.network.drop('querySyncStreams', { times: 1 })
    await app.LoginService.loginByType('apple')
    await syncAll(app)
    expect(app.MemberService.getMembers()).toHaveLength(1)
    expect(recoveryOf(app)).toMatchObject({ hadLocalMembers: false, restoredMemberKeys: [], completed: true })
  },
)

test('during the first-run setup the session is an ordinary one', async () => {
  const app = await startWorld().addPhone({ account: { sync: false } })
  app.SyncService.updateRunningState('setupInProgress', true)
  await app.SyncService.openSync()
  expect([progressOf(app).lastMode, recoveryOf(app)]).toEqual(['incremental', null])
})

test('an ordinary session retries, fails only after half a day, and shows that until a round is complete', async () => {
  let app = await startWorld().addPhone()
  await syncAll(app)
  app = await app.restart()
  expect(progressOf(app)).toMatchObject({
    status: 'success',
    endTime: app.SyncService.getSetting('syncState').lastSyncTime,
  })

  const mend = app.phone.network.drop('pushSyncRecords')
  const firstFailure = Date.now()
  await app.SettingService.saveSetting('weekStart', 0)
  const shown = [progressOf(app).status]
  for (let round = 0; round < 6; round++) {
    if (round) tick(3 * HOUR_MS)
    await failRound(app)
    shown.push(progressOf(app).status)
  }
  expect(shown).toEqual(['syncing', ...Array(5).fill('retrying'), 'failed'])

  app = await app.restart()
  const failed = { status: 'failed', startTime: firstFailure, endTime: Date.now(), retryCount: 6 }
  expect(progressOf(app)).toMatchObject({ ...failed, mode: 'none' })
  await app.SettingService.saveSetting('weekStart', 2)
  expect(progressOf(app)).toMatchObject({ ...failed, mode: 'incremental' })

  mend()
  await app.SyncService.startSync()
  expect(progressOf(app)).toMatchObject({ status: 'success', mode: 'none', retryCount: 0 })
})

test('a phone that starts without a connection does not pass a waiting record off as synced', async () => {
  let app = await startWorld().addPhone()
  await syncAll(app)
  app.phone.network.drop('*')
  await app.SettingService.saveSetting('weekStart', 0)
  app = await app.restart()
  await failRound(app)
  expect(progressOf(app).status).toBe('retrying')
})
