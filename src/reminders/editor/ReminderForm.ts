/*
 * Holds the rules of the reminder editor as functions that take a form and return a form, without
 * changing the one passed in. openForm and choosePreset fill it, the editing functions adjust it,
 * and toRule and toChangedPreset turn it into what is stored. Changes to the schedule belong in
 * reschedule, which also renews a generated name and drops the stored template. The message is
 * either her own content or, while that is empty, a template or default that depends on event and
 * relation.
 */
import type { RecordMode } from '@/domain/members/RecordMode'
import type { KnownLang } from '@/framework/constants'
import { Utils } from '@/framework/util/Utils'
import type { TextKey } from '@/texts/AppI18n'

import { fitsRecordMode, isNotifyOffsetTypeSupported, type NotifyEventType } from '../catalogue/NotifyCatalog'
import { DEFAULT_TIME, type QuickSetting, type Reminder, type Schedule, type Wording } from '../catalogue/Reminder'
import {
  getDefaultNotifyName,
  getDefaultNotifyTemplate,
  getReminderName,
  isGeneratedName,
  type T,
} from '../catalogue/wording'
import { timesOf } from '../rules/notifySetting'
import { getDefaultDateRelation, getPresetName } from './choices'

/** What the editor holds until she confirms. */
export interface ReminderForm extends Required<Schedule> {
  /** The highlighted pill. A stored reminder opens with none. */
  selectedPreset: QuickSetting | 'custom' | null
  on: boolean
  name: string
  /**
   * While true, reschedule leaves the name alone. Set by rename, or on opening when the stored
   * name is not a generated one.
   */
  userEditedName: boolean
  /** Her own text; empty while the default text applies. */
  content: string
  /** The template that came with the stored reminder; it lasts until the schedule changes. */
  savedTemplate: Reminder['template']
  times: readonly string[]
}

/**
 * Has no key, because the same rule can be saved as a reminder or as a preset; the caller adds the
 * key.
 */
export type Rule = Omit<Reminder, 'key'> & Pick<QuickSetting, 'times'>

/**
 * openForm hands out this very object, so it must never be modified in place.
 */
const CUSTOM_FORM: ReminderForm = {
  selectedPreset: 'custom',
  eventType: 'none',
  offsetType: 'date',
  offsetDays: 0,
  reminderDate: '',
  on: true,
  name: '',
  userEditedName: false,
  content: '',
  savedTemplate: undefined,
  times: [DEFAULT_TIME],
}

export function openForm(stored: Reminder | undefined, t: T): ReminderForm {
  if (!stored) return CUSTOM_FORM
  const { eventType, offsetType, reminderDate = '' } = stored
  // Used only when the stored number is missing or not finite; 'on' and 'date' have no distance to
  // count.
  const defaultDays = offsetType === 'on' || offsetType === 'date' ? 0 : 1
  // An unsupported relation is replaced together with its days, since the old number belonged to
  // the old relation.
  const relation = isNotifyOffsetTypeSupported(eventType, offsetType)
    ? { offsetType, offsetDays: Number.isFinite(stored.offsetDays) ? stored.offsetDays : defaultDays }
    : getDefaultDateRelation(eventType)
  const schedule = { eventType, reminderDate, ...relation }
  // The shown name is built from the corrected schedule, but whether a stored name was generated
  // is judged by the stored schedule, from which it would have been made. A missing `on` counts as
  // switched on. Times get two-digit hours: '9:00' becomes '09:00', and '21:05' does not match the
  // pattern.
  return {
    ...schedule,
    selectedPreset: null,
    on: stored.on !== false,
    name: getReminderName({ ...stored, ...schedule }, t),
    userEditedName: !!stored.name && !isGeneratedName(stored.name, stored),
    content: stored.content ?? '',
    savedTemplate: stored.template,
    times: timesOf(stored).map((time) => (time || DEFAULT_TIME).replace(/^\d:/, '0$&')),
  }
}

export function presetOf({ selectedPreset }: ReminderForm): QuickSetting | undefined {
  return selectedPreset && selectedPreset !== 'custom' ? selectedPreset : undefined
}

export function choosePreset(form: ReminderForm, preset: QuickSetting | 'custom', t: T): ReminderForm {
  if (preset === 'custom') return form.selectedPreset === 'custom' ? form : { ...CUSTOM_FORM, on: form.on }
  // Pressing the selected pill again must not throw away her edits.
  if (preset.key === presetOf(form)?.key) return form
  // A preset without a date keeps the one already in the form.
  const schedule = {
    eventType: preset.eventType,
    offsetType: preset.offsetType,
    offsetDays: preset.offsetDays ?? 1,
    reminderDate: preset.reminderDate ?? form.reminderDate,
  }
  // Starting from the blank form clears what belonged to the previous choice, such as the mark of
  // an edited name and the stored template.
  return {
    ...CUSTOM_FORM,
    ...schedule,
    selectedPreset: preset,
    on: form.on,
    name: getPresetName(preset, t) || getDefaultNotifyName(schedule, t),
    content: preset.content ?? '',
    times: preset.times?.length ? preset.times : [DEFAULT_TIME],
  }
}

/** The preset is gone; a form that was filled from it keeps its values and its text. */
export function forgetPreset(form: ReminderForm, key: string): ReminderForm {
  if (presetOf(form)?.key !== key) return form
  // The template is copied into the form because it can no longer be looked up through the preset.
  // Her own text needs none.
  return { ...form, selectedPreset: null, savedTemplate: form.content ? undefined : templateInForce(form) }
}

export function chooseEvent(form: ReminderForm, eventType: NotifyEventType, t: T): ReminderForm {
  if (eventType === form.eventType) return form
  // The old relation may not be allowed for the new event, so the event brings its default
  // relation along.
  return reschedule(form, { eventType, ...getDefaultDateRelation(eventType) }, t)
}

/** A generated name changes with the schedule. Her own name and a preset's stay. */
export function reschedule(form: ReminderForm, change: Partial<Schedule>, t: T): ReminderForm {
  const changed = { ...form, ...change, savedTemplate: undefined }
  // Compares the name with the old schedule, from which it was made. "Period 2 day(s) before"
  // matches 2 days and is renamed when they become 3; compared with the new schedule it would pass
  // for her own name.
  const nameFollows = !form.userEditedName && (form.selectedPreset === 'custom' || isGeneratedName(form.name, form))
  return nameFollows ? { ...changed, name: getDefaultNotifyName(changed, t) } : changed
}

export function rename(form: ReminderForm, name: string): ReminderForm {
  // An unchanged name does not count as an edit, so it goes on following the schedule.
  return name === form.name ? form : { ...form, name, userEditedName: true }
}

/** The text that the prompt starts with. */
export function editableText(form: ReminderForm, language: KnownLang): string {
  const { eventType, offsetType, offsetDays } = form
  return form.content || getDefaultNotifyTemplate(eventType, offsetType, language, offsetDays || 1, wordingOf(form))
}

/** The default text, accepted as it is, stays the default: it goes on following the schedule and the language. */
export function rewriteText(form: ReminderForm, text: string, language: KnownLang): ReminderForm {
  return text === editableText(form, language) ? form : { ...form, content: text }
}

/** A preset's template fits only its own event and relation. */
function templateInForce(form: ReminderForm): Reminder['template'] {
  const preset = presetOf(form)
  // Without a selected preset the left side is undefined and never equals an event, so the stored
  // template is used.
  const matches = preset?.eventType === form.eventType && preset.offsetType === form.offsetType
  return matches ? preset.template : form.savedTemplate
}

export function wordingOf(form: ReminderForm): Wording {
  const { eventType, offsetType, offsetDays, reminderDate, content } = form
  const template = templateInForce(form)
  // The date is passed on only for 'none', though the form keeps it, and the template only when
  // there is one.
  return {
    name: form.name.trim(),
    eventType,
    offsetType,
    offsetDays,
    ...(eventType === 'none' && { reminderDate }),
    content,
    ...(template && { template }),
  }
}

/** The first reason for which the form cannot be saved. */
export function findObstacle(form: ReminderForm, recordMode: RecordMode): TextKey | undefined {
  if (form.eventType === 'none' && !form.reminderDate) return 'notify.selectDate'
  if (!form.name.trim()) return 'notify.itemNameEmptyError'
  if (form.times.length === 0) return 'notify.hasNoNotifyTime'
  // Comes last, so she first hears of what she can fill in herself.
  return fitsRecordMode(recordMode, form) ? undefined : 'home.operationFailed'
}

export function toRule(form: ReminderForm): Rule {
  const { template, ...wording } = wordingOf(form)
  const times = form.times.map((time) => time || DEFAULT_TIME)
  // Her own text and a template are never stored together.
  return { ...wording, ...(template && !form.content && { template }), on: form.on, times }
}

/** The selected preset as she has changed it, or nothing when she has not. */
export function toChangedPreset(form: ReminderForm, t: T): QuickSetting | undefined {
  const preset = presetOf(form)
  if (!preset) return undefined
  const rule = toRule(form)
  // Compares the finished rule, in which the name is trimmed and empty times are filled in, so
  // such differences do not count as changes. The date matters only for 'none'.
  const isUnchanged =
    rule.name === getPresetName(preset, t) &&
    rule.eventType === preset.eventType &&
    rule.offsetType === preset.offsetType &&
    rule.offsetDays === preset.offsetDays &&
    (rule.eventType !== 'none' || rule.reminderDate === preset.reminderDate) &&
    rule.content === (preset.content ?? '') &&
    Utils.deepEqual(rule.times, preset.times ?? [])
  if (isUnchanged) return undefined
  // The second test catches a generated name that has followed the schedule without her editing
  // it.
  const isRenamed = form.userEditedName || rule.name !== getPresetName(preset, t)
  // Without a rename the preset's own name and nameKey are carried over, so that a built-in name
  // is still translated. A new name goes without nameKey.
  const naming = isRenamed ? { name: rule.name } : { name: preset.name, nameKey: preset.nameKey }
  return { ...rule, ...naming, key: preset.key }
}
