/** Every rule by which a day is drawn, so that it looks the same in the calendar, on the ring and in a preview. */
import { DayType } from '@/domain/cycle/DayType'
import { type PhaseDayMarker, PhaseType } from '@/domain/cycle/phases'
import { OvulationType } from '@/domain/cycle/prediction'
import { RecordMode } from '@/domain/members/RecordMode'
import { getRecordModeTheme, type RecordModeTheme } from '@/domain/theme/recordModeTheme'
import { type Theme, ThemeColors, type ThemeShape } from '@/domain/theme/Theme'
import type { ThemeConfig } from '@/domain/theme/ThemeConfig'
import { getColor } from '@/resources/colors'
import type { ThemeIconKey } from '@/resources/pictures/IconRegistry'

import type { DayMarking } from './DayMarking'

export interface DayPresentation {
  state: { selected: boolean }
  frame: {
    kind: 'none' | 'fill' | 'outline'
    theme: Theme | null
    iconKey: ThemeIconKey | null
    color: string
    filled: boolean
    shape: ThemeShape
  }
  /** What stands in the middle: the day of the month, or the sign of a phase's first or last day. */
  primary: { textColor: string } & (
    | { kind: 'date'; iconKey: null; iconTheme: null }
    | { kind: 'boundaryIcon'; iconKey: ThemeIconKey; iconTheme: Theme | 'white' | null }
  )
  eventIndicator: { visible: boolean; color: string }
  ovulation: { predict: boolean; recorded: boolean; predictTheme: Theme; recordedTheme: Theme }
  pregnancyWeek: { text: string; theme: Theme | null } | null
  /** `color` is that of the probability. */
  marker: { dayText: number | string | null; probabilityText: string | null; dayColor: string; color: string }
  focusEventIcons: readonly string[]
  /** The ring thins out runs of days with the same key. */
  compact: { semantic: boolean; semanticKey: string | null }
}

interface PhaseVisual {
  theme: Theme | null
  boundaryIcon: ThemeIconKey | null
}

interface Frame {
  kind: 'fill' | 'outline'
  theme: Theme | null
  /** Also when selected: a prediction must not look like a record. */
  staysOutline?: boolean
  tintsText?: boolean
}

export function resolveDayPresentation(marking: DayMarking = {}, theme?: ThemeConfig, inMonth = true): DayPresentation {
  const { selected = false, recordMode = RecordMode.Period, phases } = marking
  const phase = choosePhase(marking, recordMode)
  // The colours are those of what the day shows, whatever mode she is in now.
  const colors = getRecordModeTheme(theme, phase?.phaseType ?? RecordMode.Period)
  const phaseVisual = phase && getPhaseVisual(phase, colors)
  const shownVisual = givesWayToPeriod(marking) ? undefined : phaseVisual

  const frame = chooseFrame(marking, shownVisual, colors)
  const color = getThemeColor(frame?.theme)
  const filled = !!frame && (frame.kind === 'fill' || (selected && !frame.staysOutline))
  const textColor = getTextColor(filled, inMonth, frame?.tintsText ? color : undefined)

  const isCycleDay = recordMode === RecordMode.Period && !phase
  const showsHearts = !phases || isCycleDay
  const showsMarkers = showsHearts || phase?.phaseType === recordMode
  const week = phase?.phaseType === PhaseType.Pregnancy && showsMarkers ? phase.pregnancyWeek : null

  return {
    state: { selected },
    frame: {
      kind: frame?.kind ?? 'none',
      theme: frame?.theme ?? null,
      iconKey: frame ? getFrameIconKey(frame, colors.shape, selected) : null,
      color,
      filled,
      shape: colors.shape,
    },
    primary: shownVisual?.boundaryIcon
      ? {
          kind: 'boundaryIcon',
          iconKey: shownVisual.boundaryIcon,
          iconTheme: selected ? 'white' : shownVisual.theme,
          textColor,
        }
      : { kind: 'date', iconKey: null, iconTheme: null, textColor },
    eventIndicator: { visible: !!marking.hasEvent, color: textColor },
    ovulation: {
      predict: showsHearts && !!marking.predictOvulation,
      recorded: showsHearts && !!marking.recordOvulation,
      predictTheme: colors.predictOvulation,
      recordedTheme: colors.recordOvulation,
    },
    pregnancyWeek: week ? { text: week, theme: phaseVisual?.theme ?? null } : null,
    marker: {
      dayText: showsMarkers ? (marking.dayMarker ?? null) : null,
      probabilityText: (isCycleDay && (marking.periodMarker || marking.fertilityMarker)) || null,
      dayColor: selected ? color : getColor('Gray-40'),
      color: getThemeColor(getProbabilityTheme(marking, colors)),
    },
    focusEventIcons: marking.focusEventIcons ?? [],
    compact: { semantic: !!frame, semanticKey: phase?.boundary ?? phase?.stage ?? marking.dayType ?? null },
  }
}

/** Grey for no colour, and for one that a later version has stored. */
export function getThemeColor(theme: Theme | null | undefined): string {
  return (theme && ThemeColors[theme]) || getColor('Gray-40')
}

/** The phase of her own mode comes first, then a recorded period, then any other phase. */
function choosePhase({ phase, phases, dayType }: DayMarking, mode: RecordMode): PhaseDayMarker | undefined {
  if (!phases) return phase
  const own = mode === RecordMode.Pregnancy || mode === RecordMode.NoPeriod ? phases[mode] : null
  if (own) return own
  return dayType === DayType.Period ? undefined : (phases.pregnancy ?? phases.noPeriod ?? undefined)
}

function getPhaseVisual({ phaseType, boundary, stage }: PhaseDayMarker, colors: RecordModeTheme): PhaseVisual {
  const isPregnancy = phaseType === PhaseType.Pregnancy
  if (boundary === 'start')
    return { theme: colors.start, boundaryIcon: isPregnancy ? '@pregnant-start' : '@period-stop' }
  if (boundary) return { theme: colors.end, boundaryIcon: isPregnancy ? '@pregnant-stop' : '@period-start' }
  return { theme: isPregnancy ? (colors[stage] ?? colors.early) : colors.active, boundaryIcon: null }
}

/** When a period has ended a phase, its first day shows the period, not the end of the phase. */
function givesWayToPeriod({ phase, phases, periodStart }: DayMarking): boolean {
  return !phases && !!periodStart && (phase?.boundary === 'end' || phase?.boundary === 'resume')
}

function chooseFrame(marking: DayMarking, phase: PhaseVisual | undefined, colors: RecordModeTheme): Frame | undefined {
  if (phase) return { kind: 'outline', theme: phase.theme, tintsText: true }
  switch (marking.dayType) {
    case DayType.Period:
    case DayType.Ovulation:
    case DayType.Follicular:
    case DayType.Luteal:
      return { kind: 'fill', theme: colors[marking.dayType] }
    case DayType.Predict:
      return { kind: 'outline', theme: colors.predict, staysOutline: true }
    default:
      return marking.selected ? { kind: 'fill', theme: marking.selectionTheme ?? colors.selected } : undefined
  }
}

function getFrameIconKey(frame: Frame, shape: ThemeShape, selected: boolean): ThemeIconKey {
  if (selected) return frame.staysOutline ? `@${shape}-edge-selected` : `@${shape}-selected`
  return frame.kind === 'fill' ? `@${shape}` : `@${shape}-edge`
}

function getTextColor(filled: boolean, inMonth: boolean, tint: string | undefined): string {
  if (filled) return inMonth ? getColor('White') : 'rgba(255,255,255,0.7)'
  return inMonth ? (tint ?? getColor('Black-20')) : getColor('Gray-20')
}

function getProbabilityTheme({ periodMarker, ovulationType }: DayMarking, colors: RecordModeTheme): Theme {
  if (periodMarker) return colors.predict
  return ovulationType === OvulationType.Luteal ? colors.luteal : colors.ovulation
}
