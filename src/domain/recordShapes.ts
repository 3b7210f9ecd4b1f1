/** What a stored or pulled record must be like before a calculation or a screen may rely on its type. */
import type { RecordFieldKey } from '@/framework/catalogue'
import {
  between,
  isDate,
  isNumber,
  isObject,
  isText,
  listOf,
  oneOf,
  optional,
  type Shape,
  withFields,
  withOptional,
} from '@/framework/util/shapes'

import { PhaseType } from './cycle/phases'
import type { EventValue } from './records'

const isKey: Shape = (value) => isText(value) && value !== ''

/** The last moment that a date can name. Beyond it, adding a millisecond would change nothing. */
const END_OF_TIME = 8.64e15

/** Of two versions the later one may stay, so a time must compare. The table fills in one that is absent. */
const isTime = optional(between(-END_OF_TIME, END_OF_TIME))

/** An absent object or list is sound wherever the table reads an empty one for it. */
const record = (fields: Record<string, Shape>) =>
  withFields({ recordKey: isKey, status: isNumber, createTime: isTime, updateTime: isTime, ...fields })

const times = { beginTime: isNumber, endTime: isNumber }
const movedFrom = (date: Shape, further = {}) =>
  withFields({ date, time: optional(isNumber), movedTo: optional(isDate), ...further })
const formerEnd = movedFrom(isDate)
const formerStart = movedFrom(isDate, { end: optional(formerEnd) })
const face = withOptional({ userId: isNumber, userName: isText, avatarUri: isText })

/** Written out, like `isEvent`: the start runs both for every record of ten years, and each import costs a call. */
function isEventValue(entry: Partial<EventValue> | null): boolean {
  return Number.isFinite(entry?.time) && (typeof entry?.value !== 'object' || entry.value === null)
}

function isEvent(event: unknown): boolean {
  if (!isObject(event)) return false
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

export const recordShapes = {
  settings: record({ module: isText, fieldKey: isText }),
  notifyRecords: record({ events: optional(listOf(isObject)) }),
  periods: record({
    memberKey: isText,
    beginDate: isDate,
    endDate: isDate,
    extra: optional(withOptional({ ...times, formerStart, formerEnd, displaced: listOf(formerEnd) })),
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
    endDate: (value) => !value || isDate(value),
    extra: optional(
      withOptional({ ...times, dueDate: isNumber, lmpDate: isNumber, displaced: listOf(movedFrom(optional(isDate))) }),
    ),
  }),
} satisfies Record<RecordFieldKey, Shape>
