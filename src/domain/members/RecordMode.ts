export const RecordMode = {
  Period: 'period',
  Health: 'health',
  Friend: 'friend',
  Recovery: 'recovery',
  Pregnancy: 'pregnancy',
  NoPeriod: 'noPeriod',
} as const
export type RecordMode = (typeof RecordMode)[keyof typeof RecordMode]

/** The modes a member can be in; the other two are only answers of the first-run setup. */
export type MemberRecordMode = Exclude<RecordMode, typeof RecordMode.Friend | typeof RecordMode.Recovery>

export const DefaultRecordMode = RecordMode.Period
