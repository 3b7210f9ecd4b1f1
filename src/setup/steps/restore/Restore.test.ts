/*
 * Runs `Restore` in a test app against a simulated server, and checks `climb` by itself. `signIn`
 * prepares the account, signs in and starts the check without waiting for it. From then on a test
 * moves the clock with `pass`, which answers the latest stage told, so each expectation reads as
 * the page's state after so many seconds.
 */
import { expect, test, vi } from 'vitest'

import { signInStandInContent } from '@/platform/sign-in/standIn'
import type { History } from '@/shell/testing/History'
import { startTestApp } from '@/shell/testing/startTestApp'
import { passTime, startWorld, syncAll, whileTimePasses } from '@/sync/testing/phones'

import { climb, NOT_STARTED } from './climb'
import { Restore, type Stage } from './Restore'

/** A new phone that has just signed in, after another phone of the account has synced `earlier`. */
async function signIn(account: string, earlier?: History) {
  const { server, addPhone } = startWorld()
  // Small pages spread twelve periods over several answers, so that a test can hold one back
  // midway.
  server.streams.pageSize = 2
  if (earlier) await syncAll(await addPhone({ ...earlier, account: { name: account } }))
  const app = await startTestApp({ server })
  signInStandInContent(app.phone.keyValueStore).write({ account })
  await whileTimePasses(app.LoginService.loginByType('wechat'))
  const stages: Stage[] = []
  const restore = new Restore(app, (stage) => stages.push(stage))
  const pass = async (seconds: number) => {
    await passTime(seconds * 1000)
    return stages.at(-1)
  }
  // Not awaited, because the check only gets on while the test lets time pass.
  void restore.checkBackupData()
  return { app, restore, pass }
}

/**
 * Twelve numbers thirty apart, from -10 down to -340.
 */
const periods = Array.from({ length: 12 }, (_, cycle) => -30 * cycle - 10)

test('records that come by sync count as restored only when the last page is there', async () => {
  const { app, pass } = await signIn('ada', { periods })
  const release = app.phone.network.holdAnswer('pullSyncRecords', { skip: 3 })
  expect(await pass(20)).toEqual({ name: 'recoverProgress', isDone: false })
  release()
  // `restored` stays out here, as no counts are known of records that come by sync.
  expect(await pass(30)).toEqual({ name: 'recoverProgress', isDone: true })
  expect(app.PeriodService.getPeriods()).toHaveLength(12)
})

test('a round that fails is an error', async () => {
  // The refusal ends the check, so backups are not looked up after a failed round.
  const { app, pass } = await signIn('ada', { periods })
  app.phone.network.refuse('pullSyncRecords', 'busy')
  expect(await pass(5)).toEqual({ name: 'recoverError', error: 'busy' })
})

test('an account with nothing says so', async () => {
  const { pass } = await signIn('nobody')
  expect(await pass(20)).toEqual({ name: 'recoverError', error: expect.stringMatching(/backup/i) })
})

test('an account with backups alone offers them; a silent restore can be left, and still shows its result', async () => {
  const { app, restore, pass } = await signIn('backup')
  expect(await pass(20)).toMatchObject({ name: 'backupList', backups: { length: 2 } })

  const [newest] = await app.BackupService.getBackupInfos()
  const restored = { periods: 6, events: 7 }
  const answer = Promise.withResolvers<typeof restored>()
  // The answer stays open until the test resolves it, which makes the restore silent.
  const recover = vi.spyOn(app.BackupService, 'recoverFromServer').mockReturnValue(answer.promise)
  // The second call finds a restore already running and returns, hence the single call expected at
  // the end.
  for (const backup of [newest!, newest!]) void restore.startRecoverBackup(backup)
  expect(await pass(119)).toMatchObject({ name: 'recoverProgress', isDone: false })
  // 119 seconds and one more make the 120 of `PATIENCE_MS`.
  expect(await pass(1)).toMatchObject({ name: 'recoverError' })
  // Running out of patience does not cancel the work, so a late answer still replaces the error.
  answer.resolve(restored)
  expect(await pass(1)).toEqual({ name: 'recoverProgress', restored, isDone: true })
  expect(recover).toHaveBeenCalledOnce()
})

test('the figure halves what is left each second, and waits at 99', () => {
  let state = NOT_STARTED
  const rates = (ticks: number, isDone: boolean) =>
    Array.from({ length: ticks }, () => (state = climb(state, isDone)).rate)
  // From 0 the target is 50 in steps of 10, then 75 in steps of 5, then 88 in steps of 3, which
  // gives 78 on the eleventh tick.
  expect(rates(11, false)).toEqual([10, 20, 30, 40, 50, 55, 60, 65, 70, 75, 78])
  expect(rates(100, false).at(-1)).toBe(99)
  expect(rates(1, true)).toEqual([100])
})
