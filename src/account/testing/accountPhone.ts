import { EventType } from '@/domain/events/EventType'
import { secureStoreStandInContent } from '@/platform/secure-store/standIn'
import { signInStandInContent } from '@/platform/sign-in/standIn'
import type { History } from '@/shell/testing/History'
import { createTestServer, startTestApp, type TestApp, type TestAppOptions } from '@/shell/testing/startTestApp'

/** The user id of a new server's first account. */
export const FIRST = 1001

/** Two people, each with a record, and every list in use. */
export const twoMembers = {
  periods: ['2026-02-01', '2026-03-01'],
  events: [{ day: '2026-03-02', event: EventType.Weight, value: 55 }],
  members: [{ name: 'Mia', current: true, phases: [{ type: 'noPeriod', start: '2026-02-20' }] }],
} satisfies History

/** An iPhone with a server of its own, on which she agrees to the merge. */
export async function startAccountPhone({ server = createTestServer(), ...options }: TestAppOptions = {}) {
  const app = await startTestApp({ os: 'ios', now: '2026-03-10T10:00', history: {}, server, ...options })
  app.LoginService.setMergeQuestion(async () => true)
  return { app, login: app.LoginService, network: app.phone.network, server }
}

export const kitsOf = ({ phone }: TestApp) => signInStandInContent(phone.keyValueStore)
export const secureStoreOf = ({ phone }: Pick<TestApp, 'phone'>) => secureStoreStandInContent(phone.keyValueStore)
export const tokensOf = (app: TestApp) => Object.values(secureStoreOf(app).read().secrets)

/** Every record in the tables as "user: list of member". A record without its member shows as "of nobody". */
export function holdingsOf({ phone }: TestApp): string[] {
  const members = phone.rows('members_v2')
  return ['periods_v2', 'events_v2', 'phases'].flatMap((table) =>
    phone.rows(table).map(({ user_id, member_key }) => {
      const member = members.find((row) => row.user_id === user_id && row.record_key === member_key)
      return `${user_id}: ${table} of ${member?.name ?? 'nobody'}`
    }),
  )
}

/** The holdings of `twoMembers`. */
export const heldBy = (userId: number) =>
  ['periods_v2 of Me', 'periods_v2 of Me', 'events_v2 of Me', 'phases of Mia'].map((record) => `${userId}: ${record}`)
