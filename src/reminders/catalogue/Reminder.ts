import type { Entry } from '@/framework/i18n/table'

import type { NotifyEventType, NotifyOffsetType } from './NotifyCatalog'

export const DEFAULT_TIME = '09:00'

/** On which days a reminder comes. */
export interface Schedule {
  eventType: NotifyEventType
  offsetType: NotifyOffsetType
  /** Without effect for the relations "on" and "date". */
  offsetDays: number
  /** "YYYY-MM-DD"; only with the event "none". */
  reminderDate?: string
}

/** All that decides what a reminder says. */
export interface Wording extends Schedule {
  /** Empty for the default name. */
  name?: string
  /** Her own text, with markers; empty for the default text. */
  content?: string
  /** The default text in each language, where a preset brings its own. */
  template?: Partial<Entry>
}

export interface Reminder extends Wording {
  /** Unique within one member's list. */
  key: string
  on: boolean
  /** "HH:MM", or "H:MM" where taken over from a legacy time. */
  times?: readonly string[]
}

/** A preset from which the editor fills in a reminder. */
export interface QuickSetting extends Wording {
  key: string
  /** A text key. It names the preset until she gives it a name of her own. */
  nameKey?: string
  times: readonly string[]
}
