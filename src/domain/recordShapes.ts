/** What a stored or pulled record must be like before a calculation or a screen may rely on its type. */
import type { BaseRecord, RecordFieldKey, RecordTypes } from '@/framework/catalogue'
import { END_OF_TIME } from '@/framework/dates/endOfTime'
import {
  isDate,
  isNumber,
  isObject,
  isText,
  listOf,
  oneOf,
  optional,
  type Fields,
  type Shape,
  withFields,
  withOptional,
} from '@/framework/util/shapes'

import { PhaseType } from './cycle/phases'
import type { DayEventRecord, Displacement, EventValue, MovedBoundary, NetworkInfo } from './records'

/**
 * An empty text is refused too, since a record is identified by its key.
 */
const isKey: Shape<string> = (value) => isText(value) && value !== ''

/** Merging compares times, so they must be numbers. The table fills in one that is missing. */
function isTime(value: unknown): boolean {
  // Null and undefined both pass here. NaN fails because every comparison with it is false, and
  // `Math.abs` lets times before 1970 through, which are negative.
  return value == null || (typeof value === 'number' && Math.abs(value) <= END_OF_TIME)
}

/**
 * `isEvent` repeats these four checks by hand, so a change here has to be made there as well.
 */
const isRecord = withFields<Pick<BaseRecord, 'recordKey' | 'status' | 'createTime' | 'updateTime'>>({
  recordKey: isKey,
  status: isNumber,
  createTime: isTime,
  updateTime: isTime,
})

/** An object or list may be missing where the table then reads an empty one. */
function record<T extends BaseRecord>(fields: NoInfer<Fields<Omit<T, keyof BaseRecord>>>): Shape<T> {
  // Built once per table, when `record` is called, and not again for each value checked. `NoInfer`
  // keeps T from being inferred from the fields passed in.
  const hasFields = withFields<Omit<T, keyof BaseRecord>>(fields)
  return (value) => isRecord(value) && hasFields(value)
}

const isAnything = () => true
const times = { beginTime: isNumber, endTime: isNumber }
const movedFields = { date: isDate, time: optional(isNumber), movedTo: optional(isDate) }
/**
 * `by` and `since` are left out of the type because they are not checked here.
 */
const moved = withFields<Omit<Displacement, 'by' | 'since'>>(movedFields)
const movedBoundary: Shape<MovedBoundary> = withFields<MovedBoundary>({
  ...movedFields,
  end: optional(moved),
  // The arrow function puts off reading `movedBoundary` until a value is checked; naming it
  // directly would read the constant inside its own initializer and throw. Each call then follows
  // the chain one move further back.
  before: (value) => optional(movedBoundary)(value),
})
/**
 * `date` has to follow the spread to replace the stricter check: a phase that was open had no end
 * date.
 */
const movedPhase = withFields<Omit<Displacement<string | null>, 'by' | 'since'>>({
  ...movedFields,
  date: optional(isDate),
})
const face = withOptional<Partial<NetworkInfo>>({ userId: isNumber, userName: isText, avatarUri: isText })

/** Written out by hand, like `isEvent`: the start runs both for every record of ten years, and each call takes time. */
function isEventValue(entry: Partial<EventValue> | null): boolean {
  // `Number.isFinite` does not convert, so a time of "5" fails, as does a null entry. A missing or
  // null `value` passes; an object or list does not.
  return Number.isFinite(entry?.time) && (typeof entry?.value !== 'object' || entry.value === null)
}

function isEvent(value: unknown): boolean {
  if (!isObject(value)) return false
  // Typing each field as unknown forces a check before use, while the names stay tied to
  // `DayEventRecord`.
  const event: { readonly [K in keyof DayEventRecord]?: unknown } = value
  const { recordKey, createTime, updateTime } = event
  const detail = event.detail ?? {}
  return (
    typeof recordKey === 'string' &&
    recordKey !== '' &&
    Number.isFinite(event.status) &&
    isTime(createTime) &&
    isTime(updateTime) &&
    typeof event.memberKey === 'string' &&
    isDate(event.eventDate) &&
    Number.isFinite(event.eventType) &&
    isObject(detail) &&
    (detail.values == null || (Array.isArray(detail.values) && detail.values.every(isEventValue)))
  )
}

/**
 * `satisfies` makes the compiler demand a shape for every key of `RecordFieldKey`.
 */
export const recordShapes = {
  settings: record({ module: isText, fieldKey: isText, value: isAnything }),
  notifyRecords: record({ events: optional(listOf(isObject)), extra: isAnything }),
  periods: record({
    memberKey: isText,
    beginDate: isDate,
    endDate: isDate,
    extra: optional(
      withOptional({
        ...times,
        formerStart: movedBoundary,
        formerEnd: movedBoundary,
        displaced: listOf(moved),
      }),
    ),
  }),
  events: isEvent,
  members: record({
    memberType: isText,
    name: isText,
    sort: isNumber,
    avatarKey: optional(isText),
    avatarUri: optional(isText),
    networkInfo: optional(face),
    setting: optional(
      withOptional({ sortedEvents: Array.isArray, closedEvents: Array.isArray, focusEvents: Array.isArray }),
    ),
    members: optional(listOf(withOptional({ recordKey: isText, userId: isNumber, networkInfo: face }))),
    extra: optional(isObject),
  }),
  phases: record({
    memberKey: isText,
    phaseType: oneOf(PhaseType),
    startDate: isDate,
    // Null is an open phase; an empty text passes as well.
    endDate: (value) => !value || isDate(value),
    extra: optional(withOptional({ ...times, dueDate: isNumber, lmpDate: isNumber, displaced: listOf(movedPhase) })),
  }),
} satisfies { [K in RecordFieldKey]: Shape<RecordTypes[K]> }
