import type { DayType } from '@/domain/cycle/DayType'
import type { PhaseDayMarker, PhaseType } from '@/domain/cycle/phases'
import type { OvulationType } from '@/domain/cycle/prediction'
import type { RecordMode } from '@/domain/members/RecordMode'
import type { Theme } from '@/domain/theme/Theme'

/** What is known of one day. An empty marking is a plain day. */
export interface DayMarking {
  dayType?: DayType
  hasEvent?: boolean
  time?: number
  focusEventIcons?: readonly string[]
  /** A recorded period begins on this day. */
  periodStart?: boolean
  recordOvulation?: boolean
  predictOvulation?: boolean

  selected?: boolean
  /** The colour of a selected day that has no other. */
  selectionTheme?: Theme
  recordMode?: RecordMode
  /** Only on days inside a phase. */
  phases?: Record<PhaseType, PhaseDayMarker | null>
  /** For previews, in place of `phases`. */
  phase?: PhaseDayMarker

  /** The number beside the day; 0 and the empty text draw nothing. */
  dayMarker?: number | string | null
  /** The chance that a period starts, as "12%". */
  periodMarker?: string
  /** The chance of conceiving, as "12%". */
  fertilityMarker?: string
  ovulationType?: OvulationType
}

/** By "YYYY-MM-DD"; a plain day may be absent. */
export type DayMarkings = Partial<Record<string, DayMarking>>
