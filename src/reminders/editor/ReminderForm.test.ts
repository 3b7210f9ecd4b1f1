/*
 * Checks the form functions as the editor chains them: a form is opened or filled from a preset,
 * changed, and then compared as the rule, preset or message that comes out. Most expectations look
 * at toRule or the rendered text instead of the form's fields, so they hold for what gets stored.
 * The built-in period presets serve as fixtures, and their English texts are part of the expected
 * values.
 */
import { describe, expect, test } from 'vitest'

import { getFixedT } from '@/texts/AppI18n'

import { getBuiltInQuickSettings } from '../catalogue/BuiltInQuickSettings'
import type { Reminder } from '../catalogue/Reminder'
import { renderReminderContent } from '../catalogue/wording'
import { getEventTypeOptions } from './choices'
import {
  chooseEvent,
  choosePreset,
  editableText,
  findObstacle,
  forgetPreset,
  openForm,
  type ReminderForm,
  rename,
  reschedule,
  rewriteText,
  toChangedPreset,
  toRule,
} from './ReminderForm'

const t = getFixedT('en')
/**
 * Shared by many tests, which works because the form functions return new objects and leave their
 * input alone.
 */
const blank = openForm(undefined, t)
const stored: Reminder = { key: 'a', on: false, eventType: 'menstruation', offsetType: 'before', offsetDays: 2 }

/**
 * Fills a form as a press on the pill would. The key must belong to a built-in period preset.
 */
function fromPreset(key: string, form = blank): ReminderForm {
  const preset = getBuiltInQuickSettings('period').find((builtIn) => builtIn.key === key)
  return choosePreset(form, preset!, t)
}

/**
 * Renders from the rule and not from the form, so it shows the text that a saved reminder would
 * give.
 */
const savedText = (form: ReminderForm) => renderReminderContent(toRule(form), { translate: t, language: 'en' })

// 'on' does not fit this event, so the whole relation is replaced: the stored 2 days give way to 1
// along with it. The name is generated from the replaced relation, and only '9:00' needs a leading
// zero.
test('a legacy reminder opens with its default name, a two-digit hour and a relation that its event allows', () => {
  expect(toRule(openForm({ ...stored, offsetType: 'on', times: ['9:00', '21:05'] }, t))).toEqual({
    on: false,
    name: 'Period 1 day(s) before',
    eventType: 'menstruation',
    offsetType: 'before',
    offsetDays: 1,
    content: '',
    times: ['09:00', '21:05'],
  })
})

// The date stays in the form after the event has changed, but toRule leaves it out for any event
// other than 'none'. The spaces around "Doctor" are trimmed there too.
test('on "Custom" the name follows the schedule until she sets one', () => {
  const dated = reschedule(blank, { reminderDate: '2026-05-01' }, t)
  expect(dated.name).toBe('2026-05-01')
  expect(chooseEvent(dated, 'dueDate', t).name).toBe('Due Date On Day')
  expect(toRule(chooseEvent(rename(dated, ' Doctor '), 'dueDate', t))).toMatchObject({ name: 'Doctor' })
  expect(toRule(chooseEvent(dated, 'dueDate', t))).not.toHaveProperty('reminderDate')
})

// The third row is a name generated in another language, which must still be recognised. The
// fourth looks generated but says 5 days where the reminder has 2, so it counts as her own and
// stays.
test.each([
  [undefined, 'Period 3 day(s) before'],
  ['Period 2 day(s) before', 'Period 3 day(s) before'],
  [openForm(stored, getFixedT('zh')).name, 'Period 3 day(s) before'],
  ['Period 5 day(s) before', 'Period 5 day(s) before'],
  ['Buy pads', 'Buy pads'],
])('moved from two days to three, a reminder stored as "%s" is called "%s"', (name, expected) => {
  expect(reschedule(openForm({ ...stored, name }, t), { offsetDays: 3 }, t).name).toBe(expected)
})

// Here a preset is selected instead of "Custom", so the name follows only because it matches what
// the old schedule generates.
test('a preset that she saved under its generated name is renamed with its schedule', () => {
  const preset = { ...stored, name: 'Period 2 day(s) before', times: ['09:00'] }
  const form = reschedule(choosePreset(blank, preset, t), { offsetDays: 3 }, t)
  expect(toChangedPreset(form, t)).toMatchObject({ name: 'Period 3 day(s) before', offsetDays: 3 })
})

// Starts from a form that is switched off and has a text of its own, to show that the first
// survives the preset and the second does not.
test('a preset fills in everything but the switch', () => {
  const form = fromPreset('padChange', rewriteText(openForm(stored, t), 'Mine', 'en'))
  expect(toRule(form)).toMatchObject({ on: false, name: 'Change Pad', offsetType: 'every', content: '' })
  expect(form.times).toHaveLength(5)
})

// padText comes from the preset's own template, nthText from the default for the relation 'nth'.
// `reopened` has been through toRule and openForm, so no preset is selected and its template is
// the stored one.
describe('the template in force', () => {
  const pad = fromPreset('padChange')
  const padText = 'It is day 1 of your period. Change period products as needed.'
  const nthText = 'It is day 1 of your period. Notice your flow and how you feel.'
  const nth = reschedule(pad, { offsetType: 'nth' }, t)
  const reopened = openForm({ ...toRule(pad), key: 'a' }, t)

  test.each([
    { name: "is the preset's while event and relation match", form: pad, text: padText },
    { name: 'ends with another relation', form: nth, text: nthText },
    { name: 'returns with the relation', form: reschedule(nth, { offsetType: 'every' }, t), text: padText },
    { name: 'outlives the preset', form: forgetPreset(pad, 'padChange'), text: padText },
    { name: 'is not revived by deleting the preset', form: forgetPreset(nth, 'padChange'), text: nthText },
    { name: 'is stored with the reminder', form: reopened, text: padText },
    {
      name: 'does not follow a stored one elsewhere',
      form: reschedule(reopened, { offsetType: 'nth' }, t),
      text: nthText,
    },
    { name: 'gives way to her own text', form: rewriteText(pad, '#A#!', 'en'), text: 'Change Pad!' },
  ])('$name', ({ form, text }) => {
    expect(savedText(form)).toBe(text)
  })

  // If the unchanged text were taken as her own, toRule would store it as content and drop the
  // template.
  test('stays when she accepts the default text unchanged', () => {
    expect(toRule(rewriteText(pad, editableText(pad, 'en'), 'en'))).toEqual(toRule(pad))
  })
})

// Its name comes from nameKey, so `name` must stay undefined after a change of times; a stored
// name would stop the translation.
test('a preset is rewritten only when changed, and keeps its translated name unless she renames it', () => {
  const form = fromPreset('predictPeriod')
  expect(toChangedPreset(form, t)).toBeUndefined()
  expect(toChangedPreset({ ...form, times: ['08:00'] }, t)).toMatchObject({
    key: 'predictPeriod',
    name: undefined,
    nameKey: 'notify.periodComing',
    times: ['08:00'],
  })
  expect(toChangedPreset(rename(form, 'Soon'), t)).toMatchObject({ key: 'predictPeriod', name: 'Soon' })
})

// The rows follow the order of the checks. The blank form lacks a name as well, yet the missing
// date is reported first.
test.each([
  { form: blank, mode: 'period', obstacle: 'notify.selectDate' },
  { form: { ...blank, reminderDate: '2026-05-01', name: ' ' }, mode: 'period', obstacle: 'notify.itemNameEmptyError' },
  { form: { ...fromPreset('padChange'), times: [] }, mode: 'period', obstacle: 'notify.hasNoNotifyTime' },
  { form: fromPreset('padChange'), mode: 'pregnancy', obstacle: 'home.operationFailed' },
  { form: fromPreset('padChange'), mode: 'period', obstacle: undefined },
] as const)('saving is held up by $obstacle', ({ form, mode, obstacle }) => {
  expect(findObstacle(form, mode)).toBe(obstacle)
})

// toEqual also fixes the order: the three common types come first, then the phases. In the last
// row 'fertile' is passed as the type to keep and must be among them.
test.each([
  { display: 'none', keep: undefined, phases: [] },
  { display: 'ovulation', keep: undefined, phases: ['ovulation', 'fertile'] },
  { display: 'luteal', keep: 'fertile', phases: ['fertile', 'follicular', 'luteal'] },
] as const)('the ovulation display "$display" offers $phases', ({ display, keep, phases }) => {
  expect(getEventTypeOptions('period', display, keep)).toEqual(['none', 'menstruation', 'predictOvulation', ...phases])
})
