/** What may happen to one of several phones. */
import * as fc from 'fast-check'

export type ValueOf<A> = A extends fc.Arbitrary<infer T> ? T : never

const small = fc.nat(2)

/** How long the server's answers take, in turn. */
export const waits = fc.array(fc.constantFrom(20, 500, 2000, 3500, 5000, 8000), { minLength: 1, maxLength: 6 })

const edit = fc.record({
  kind: fc.constant('edit'),
  what: fc.constantFrom(
    'log',
    'log',
    'log',
    'period',
    'periodEnd',
    'pregnancy',
    'noPeriod',
    'food',
    'pattern',
    'reminder',
    'rename',
    'weight',
    'mode',
    'order',
    'addMember',
    'deleteMember',
    'restore',
  ),
  member: small,
  day: small,
})

const networkFault = fc.record({
  kind: fc.constant('network'),
  fault: fc.constantFrom('drop', 'loseAnswer', 'loseAnswer', 'late', 'lateAnswer', 'repeat'),
  endpoint: fc.constantFrom('pushSyncRecords', 'pushSyncRecords', 'pullSyncRecords', '*'),
  skip: small,
  // On both sides of the time-out.
  ms: fc.constantFrom(1500, 8000, 31_000, 45_000),
})

export const step = fc.oneof(
  { weight: 16, arbitrary: edit },
  { weight: 8, arbitrary: networkFault },
  { weight: 10, arbitrary: fc.record({ kind: fc.constant('wait'), ms: fc.constantFrom(1000, 3000, 21_000) }) },
  { weight: 4, arbitrary: fc.record({ kind: fc.constant('round') }) },
  { weight: 4, arbitrary: fc.record({ kind: fc.constantFrom('fullDisk', 'kill'), skip: fc.nat(20) }) },
  { weight: 3, arbitrary: fc.record({ kind: fc.constantFrom('switch', 'switch', 'signOut') }) },
)

export type Step = ValueOf<typeof step>
export type Edit = ValueOf<typeof edit>
export type NetworkFault = ValueOf<typeof networkFault>
