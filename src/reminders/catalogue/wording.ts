import { KnownLang } from '@/framework/constants'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import type { Translate } from '@/framework/i18n/table'
import { getFixedT, getLanguage, t, type TextKey } from '@/texts/AppI18n'

import { BUILT_IN_NAME_KEYS } from './BuiltInQuickSettings'
import { EventNotifyTemplates } from './EventNotifyTemplates'
import {
  GenericNotifyTemplates,
  type GenericTemplates,
  type TemplateGroup,
  type TemplateLanguage,
  type TemplateText,
} from './GenericNotifyTemplates'
import {
  isNotifyOffsetTypeSupported,
  NotifyEventLabelKeys,
  type NotifyEventType,
  type NotifyOffsetType,
} from './NotifyCatalog'
import type { Schedule, Wording } from './Reminder'

export type T = Translate<TextKey>

const LANGUAGES = Object.values(KnownLang).map(getFixedT)

const GROUP_OF_RELATION: Partial<Record<NotifyOffsetType, TemplateGroup>> = {
  before: 'before',
  after: 'after',
  on: 'on',
  lastNth: 'lastNth',
  nth: 'during',
  every: 'during',
}

const RELATION_KEYS: Partial<Record<NotifyOffsetType, TextKey>> = {
  before: 'notify.advanceDays',
  after: 'notify.afterDays',
  every: 'notify.everyDays',
  nth: 'notify.nthDay',
  lastNth: 'notify.lastNthDay',
}

function columnOf(language: KnownLang): TemplateLanguage {
  return language === 'zh-TW' ? 'zh_TW' : language
}

function getNotifyTemplateText(language: KnownLang): GenericTemplates {
  return GenericNotifyTemplates[columnOf(language)]
}

/** The default text of a reminder, with its markers. */
export function getDefaultNotifyTemplate(
  eventType: NotifyEventType,
  offsetType: NotifyOffsetType,
  language: KnownLang,
  count = 1,
  source?: Pick<Wording, 'eventType' | 'offsetType' | 'template'>,
): string {
  const generic = getNotifyTemplateText(language)
  const column = columnOf(language)
  const forCount = (text: TemplateText) => (typeof text === 'string' ? text : count === 1 ? text.one : text.other)

  if (eventType === 'none') return forCount(generic.date)
  if (!isNotifyOffsetTypeSupported(eventType, offsetType)) return forCount(generic.unsupported)

  const carried = source?.eventType === eventType && source.offsetType === offsetType && source.template?.[column]
  if (carried) return carried

  const group = GROUP_OF_RELATION[offsetType]
  return forCount(group ? (EventNotifyTemplates[eventType]?.[group]?.[column] ?? generic[group]) : generic.date)
}

export function getEventTypeLabel(eventType: NotifyEventType, translate: T): string {
  return translate(NotifyEventLabelKeys[eventType] ?? 'common.none')
}

/** The relation as the list and the editor show it; for the event "none", the date. */
export function getDateRelationLabel(
  { eventType, offsetType, offsetDays, reminderDate }: Schedule,
  translate: T,
): string {
  if (eventType === 'none') return reminderDate || translate('notify.selectDate')
  const count = offsetType === 'every' ? offsetDays || 1 : offsetDays
  return translate(RELATION_KEYS[offsetType] ?? 'notify.theDay', { count })
}

export function getDefaultNotifyName(
  { eventType, offsetType, offsetDays, reminderDate }: Schedule,
  translate: T,
): string {
  if (eventType === 'none') return reminderDate ?? ''
  const relationKey = offsetType === 'before' ? 'notify.beforeDays' : (RELATION_KEYS[offsetType] ?? 'notify.theDay')
  return translate('notify.reminderName', {
    event: getEventTypeLabel(eventType, translate),
    relation: translate(relationKey, { count: offsetDays }),
  })
}

/** In any language: the name may have been stored under another than today's. */
export function isGeneratedName(name: string, schedule: Schedule): boolean {
  return LANGUAGES.some((translate) => name === getDefaultNotifyName(schedule, translate))
}

/** Her own name for it, or else the application's, in today's language. */
export function getReminderName(reminder: Wording, translate: T): string {
  const { name } = reminder
  if (!name || isGeneratedName(name, reminder)) return getDefaultNotifyName(reminder, translate)
  const presetNameKey = BUILT_IN_NAME_KEYS.find((key) => LANGUAGES.some((inLanguage) => name === inLanguage(key)))
  return presetNameKey ? translate(presetNameKey) : name
}

export interface RenderOptions {
  memberName?: string
  showMemberName?: boolean
  /** The day of this occurrence. With `rangeStart` it gives the day number of a reminder that comes every few days. */
  occurrenceDate?: number
  rangeStart?: number
  translate?: T
  language?: KnownLang
}

/** What one occurrence of the reminder says. */
export function renderReminderContent(reminder: Wording, options: RenderOptions = {}): string {
  const { memberName, showMemberName, translate = t, language = getLanguage() } = options
  const { eventType, offsetType } = reminder
  const count = reminder.offsetDays || 1

  const values: Record<string, () => string> = {
    // Looked up only when the text has this marker, because the search goes through all languages.
    A: () => getReminderName(reminder, translate),
    B: () => (eventType === 'none' ? '' : getEventTypeLabel(eventType, translate)),
    C: () => (eventType === 'none' ? (reminder.reminderDate ?? '') : String(numberShown(offsetType, count, options))),
  }
  const template = reminder.content || getDefaultNotifyTemplate(eventType, offsetType, language, count, reminder)
  // One pass, through a function: a name that holds "#C#" or "$&" stays as she typed it.
  const text = template.replace(/#([abc])#/gi, (marker, letter: string) => values[letter.toUpperCase()]?.() ?? marker)

  return showMemberName && memberName ? `${text} @${memberName}` : text
}

function numberShown(offsetType: NotifyOffsetType, count: number, { rangeStart, occurrenceDate }: RenderOptions) {
  if (offsetType === 'on') return 0
  if (offsetType === 'every') return (DateTimeUtil.getCalendarDayDiff(rangeStart, occurrenceDate) ?? 0) + 1
  return count
}
