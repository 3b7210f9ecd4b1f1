/*
 * Checks `resolveDayPresentation` as a pure function: a marking goes in, and the tests compare the
 * frame, text colour, small marks and ring key that come out. The tables build their markings from
 * a few phase helpers, so a row states just what differs from an ordinary phase day. Separate
 * tests cover the theme's shape and colours, days outside the month and the colours of the
 * numbers.
 */
import { expect, test } from 'vitest'

import type { PhaseDayMarker } from '@/domain/cycle/phases'
import { ThemeColors } from '@/domain/theme/Theme'
import type { ThemeConfig } from '@/domain/theme/ThemeConfig'

import type { DayMarking } from './DayMarking'
import { resolveDayPresentation } from './DayPresentation'

const DARK = '#3C485B'
const WHITE = '#fff'
const GRAY = '#AAB6C9'

/**
 * A day in the middle of a phase, with neither a boundary nor a week. `day` is spread last, so a
 * row can replace any of these fields.
 */
const pregnant = (day: Partial<PhaseDayMarker> = {}): PhaseDayMarker => ({
  phaseType: 'pregnancy',
  stage: 'middle',
  boundary: null,
  pregnancyWeek: null,
  ...day,
})
const paused = (day: Partial<PhaseDayMarker> = {}) => pregnant({ phaseType: 'noPeriod', stage: 'active', ...day })
/**
 * Both phase keys are present, with null for the phase that does not cover the day. No
 * `recordMode` is set, so the resolver falls back to period mode unless the row adds one.
 */
const inPregnancy = (day?: Partial<PhaseDayMarker>) => ({ phases: { pregnancy: pregnant(day), noPeriod: null } })
const inPause = (day?: Partial<PhaseDayMarker>) => ({ phases: { pregnancy: null, noPeriod: paused(day) } })

// oxfmt-ignore
test.each<[name: string, marking: DayMarking, frame: string | null, color: string | null, ink: string, sign?: string]>([
  ['a plain day', {}, null, null, DARK],
  ['a selected day', { selected: true }, '@rect-selected', 'green', WHITE],
  ['a selected day in the colour of her mode', { selected: true, selectionTheme: 'purple' }, '@rect-selected', 'purple', WHITE],
  ['a period', { dayType: 'period' }, '@rect', 'red', WHITE],
  ['a selected period', { dayType: 'period', selected: true, selectionTheme: 'purple' }, '@rect-selected', 'red', WHITE],
  ['a follicular day', { dayType: 'follicular' }, '@rect', 'blue', WHITE],
  ['a prediction', { dayType: 'predictPeriod' }, '@rect-edge', 'red', DARK],
  ['a selected prediction', { dayType: 'predictPeriod', selected: true }, '@rect-edge-selected', 'red', DARK],
  ['a past pregnancy, seen in period mode', inPregnancy(), '@rect-edge', 'yellow', ThemeColors.yellow],
  ['a selected pregnancy day', { ...inPregnancy(), selected: true }, '@rect-selected', 'yellow', WHITE],
  ['a pregnancy start', inPregnancy({ boundary: 'start' }), '@rect-edge', 'cyan', ThemeColors.cyan, 'cyan @pregnant-start'],
  ['a selected pregnancy end', { ...inPregnancy({ boundary: 'end' }), selected: true }, '@rect-selected', 'pink', WHITE, 'white @pregnant-stop'],
  ['the day periods stop', inPause({ boundary: 'start' }), '@rect-edge', 'blue', ThemeColors.blue, 'blue @period-stop'],
  ['the day they resume', inPause({ boundary: 'resume' }), '@rect-edge', 'blue', ThemeColors.blue, 'blue @period-start'],
  ['a period inside a pregnancy, in period mode', { ...inPregnancy(), dayType: 'period' }, '@rect', 'red', WHITE],
  ['the same in pregnancy mode', { ...inPregnancy(), dayType: 'period', recordMode: 'pregnancy' }, '@rect-edge', 'yellow', ThemeColors.yellow],
  ['both phases, in no-period mode', { phases: { pregnancy: pregnant(), noPeriod: paused() }, recordMode: 'noPeriod' }, '@rect-edge', 'blue', ThemeColors.blue],
  ['a single phase ended by a period', { phase: pregnant({ boundary: 'end' }), dayType: 'period', periodStart: true }, '@rect', 'red', WHITE],
])('the frame and ink of %s', (_name, marking, iconKey, theme, ink, sign) => {
  const { frame, primary, eventIndicator } = resolveDayPresentation(marking)
  // White ink doubles as the sign of a filled frame. A selected prediction stays an outline, so
  // its ink is dark and `filled` must be false.
  expect(frame).toMatchObject({ iconKey, theme, filled: ink === WHITE })
  // The event dot has to share the colour of the date text.
  expect([primary.textColor, eventIndicator.color]).toEqual([ink, ink])
  expect(primary.kind === 'date' ? undefined : `${primary.iconTheme} ${primary.iconKey}`).toBe(sign)
})

test('her shape and colours are used, and the days of other months are pale', () => {
  const theme: ThemeConfig = { homeIcon: 'cat', shape: 'circle', icons: { period: 'purple' } }
  expect(resolveDayPresentation({ dayType: 'period' }, theme, false)).toMatchObject({
    frame: { iconKey: '@circle', color: ThemeColors.purple },
    primary: { textColor: 'rgba(255,255,255,0.7)' },
  })
  // Inside the month this outline would tint its text yellow; outside it the pale grey wins over
  // the tint.
  expect(resolveDayPresentation(inPregnancy(), theme, false).primary.textColor).toBe('#DCE3EC')
})

/**
 * Carries a number, a probability and a predicted ovulation at once, so a mark absent from the
 * result was held back by a rule and not by lack of data. Rows are spread over it: with
 * `periodMarker` "30%" the "9%" is still there but loses.
 */
const everything: DayMarking = { dayMarker: 7, fertilityMarker: '9%', predictOvulation: true }

// oxfmt-ignore
test.each<[name: string, marking: DayMarking, shown: unknown[]]>([
  ['a cycle day', {}, [7, '9%', 'heart']],
  ['a likely start', { periodMarker: '30%' }, [7, '30%', 'heart']],
  ['a period inside a phase', { ...inPregnancy({ pregnancyWeek: '3' }), dayType: 'period' }, [7, '9%', 'heart']],
  ['a phase seen in period mode', inPregnancy({ pregnancyWeek: '3' }), []],
  ['the first day of a pregnancy', { ...inPregnancy({ pregnancyWeek: '0' }), recordMode: 'pregnancy' }, [7, 'week 0']],
  ['a phase of another mode', { ...inPause(), recordMode: 'pregnancy' }, []],
  ['a single phase', { phase: pregnant({ pregnancyWeek: '3' }) }, [7, 'heart', 'week 3']],
])('the small marks of %s', (_name, marking, shown) => {
  const { marker, ovulation, pregnancyWeek: week } = resolveDayPresentation({ ...everything, ...marking })
  // The order here is the order the rows expect: number, probability, heart, week. Hidden marks
  // are null or false and get filtered out, while week "0" survives because it is turned into
  // "week 0".
  const marks = [marker.dayText, marker.probabilityText, ovulation.predict && 'heart', week && `week ${week.text}`]
  expect(marks.filter(Boolean)).toEqual(shown)
})

test('a probability has the colour of what it foretells, and a number that of the selection', () => {
  const theme: ThemeConfig = { homeIcon: 'cat', shape: 'rect', icons: { luteal: 'purple' } }
  const markerOf = (marking: DayMarking) => resolveDayPresentation({ ...everything, ...marking }, theme).marker
  // With neither a period chance nor an ovulation type, the probability takes the ovulation
  // colour, and the number of an unselected day stays grey.
  expect(markerOf({})).toMatchObject({ color: ThemeColors.yellow, dayColor: GRAY })
  expect(markerOf({ ovulationType: 'luteal' }).color).toBe(ThemeColors.purple)
  // The period chance turns the probability red. The number turns green because a selected day
  // without a type or phase gets the default selection colour.
  expect(markerOf({ periodMarker: '1%', selected: true })).toMatchObject({
    color: ThemeColors.red,
    dayColor: ThemeColors.green,
  })
})

// The key is the boundary if there is one, then the stage, then the day type: a resume day gives
// "resume" although its stage is "active". `semantic` just tells whether the day has a frame, so a
// normal day counts here because it is selected.
test.each<[DayMarking, boolean, string | null]>([
  [{}, false, null],
  [{ dayType: 'normal', selected: true }, true, 'normal'],
  [{ dayType: 'luteal' }, true, 'luteal'],
  [inPregnancy(), true, 'middle'],
  [inPause({ boundary: 'resume' }), true, 'resume'],
])('the ring is told what sets a day apart: %j', (marking, semantic, semanticKey) => {
  expect(resolveDayPresentation(marking).compact).toEqual({ semantic, semanticKey })
})
