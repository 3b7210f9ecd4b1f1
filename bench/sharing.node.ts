/*
 * Measures what shared members cost in sync work, on test servers and with faked pauses. The first
 * test sets a friend who joins a member with ten years of records against another phone of the
 * owner that downloads them. The second sets an idle round beside five full members against one
 * beside five empty ones. Owners are switched off before the measuring begins.
 */
import { beforeEach, test, vi } from 'vitest'

import { linkMember, redeemCode } from '@/engine/members/joining'
import { fetchCode, share } from '@/members/testing/sharing'
import type { History, MemberHistory } from '@/shell/testing/History'
import { createTestServer, startTestApp, type TestApp } from '@/shell/testing/startTestApp'
import { tenYears } from '@/shell/testing/tenYears'
import { keyOfMe, syncAll, whileTimePasses } from '@/sync/testing/phones'

import { medianTimes, report } from './harness/figures'

const ROUNDS = 5

// Pauses cost nothing, and no round runs unless a measurement lets time pass.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] }))

const full: MemberHistory = tenYears()

function startServer() {
  const server = createTestServer()
  // The name stands for the account: a second start with the same name on this server is another
  // phone of the same user.
  return (name: string, history: History = {}) =>
    startTestApp({ server, history: { ...history, account: { name, sync: true } } })
}

/** An ended application runs no rounds beside those that are measured. */
const switchOff = (app: TestApp) => app.manager.destroy()

test('joining a member with ten years', async () => {
  const start = startServer()
  const owner = await start('ada', full)
  await syncAll(owner)
  const code = await fetchCode(owner, keyOfMe(owner))
  switchOff(owner)

  let friends = 0
  // Starting and ending the application count in both cases, so the ratio compares like with like.
  async function fetchAll(name: string, begin?: (app: TestApp) => Promise<unknown>) {
    const app = await start(name)
    await begin?.(app)
    await syncAll(app)
    switchOff(app)
  }
  const join = async (app: TestApp) => whileTimePasses(linkMember(app, await redeemCode(app, code)))
  // A joining needs an account that does not follow the member yet, hence friend0, friend1 and so
  // on.
  const times = await medianTimes(
    { download: () => fetchAll('ada'), join: () => fetchAll(`friend${friends++}`, join) },
    ROUNDS,
  )

  report({ name: 'Joining a member with ten years, until all is in step', value: times.join, unit: 'ms' })
  report({ name: '  against a first download of them', value: times.join / times.download, unit: '×', atMost: 1.2 })
})

test('a round with nothing to do and five shared members', async () => {
  async function follow(history: MemberHistory) {
    const start = startServer()
    const owner = await start('ada', { members: ['A', 'B', 'C', 'D', 'E'].map((name) => ({ ...history, name })) })
    const friend = await start('bea')
    await syncAll(owner)
    // The first entry is left out, so the five named members are what is shared.
    for (const { recordKey } of owner.MemberService.getMembers().slice(1)) await share(owner, friend, recordKey)
    switchOff(owner)
    return () => friend.SyncService.forceQueryStreams('private@1002')
  }
  const times = await medianTimes({ full: await follow(full), empty: await follow({}) }, 31)

  report({ name: 'An idle round with five shared members of ten years', value: times.full, unit: 'ms' })
  report({ name: '  against empty members', value: times.full / times.empty, unit: '×', atMost: 1.5 })
})
