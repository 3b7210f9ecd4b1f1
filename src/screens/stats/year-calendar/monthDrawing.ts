/*
 * Turns the day types of one month into shapes and day numbers for an SVG, seven days to a row. It
 * works in fixed units, so the caller does the scaling.
 */
import { DayType } from '@/domain/cycle/DayType'
import type { RecordModeTheme } from '@/domain/theme/recordModeTheme'
import { ThemeColors, ThemeShape } from '@/domain/theme/Theme'
import { getColor } from '@/resources/colors'

import { type Numeral, roundedRect, type Shape } from '../shapes'

const CELL = 12
const PITCH = CELL + 2
const DAYS_IN_ROW = 7

export const MONTH_WIDTH = DAYS_IN_ROW * PITCH
/**
 * Five rows hold 35 days, enough for the longest month.
 */
export const MONTH_HEIGHT = 5 * PITCH

export interface MonthDrawing {
  marks: Shape[]
  /** The day numbers on filled marks, and all others. */
  light: Numeral[]
  dark: Numeral[]
}

/** The first of the month stands in the first column, whatever its weekday. */
export function drawMonth(days: readonly DayType[], theme: RecordModeTheme): MonthDrawing {
  // A radius of 7 is more than half a cell; `roundedRect` cuts it to 6, which makes a circle.
  const radius = theme.shape === ThemeShape.Rect ? 4 : 7
  const fills: Partial<Record<DayType, string>> = {
    [DayType.Period]: ThemeColors[theme.period],
    [DayType.Ovulation]: ThemeColors[theme.ovulation],
    [DayType.Follicular]: ThemeColors[theme.follicular],
    [DayType.Luteal]: ThemeColors[theme.luteal],
  }

  const drawing: MonthDrawing = { marks: [], light: [], dark: [] }
  days.forEach((dayType, index) => {
    // Centres of the cells: the 9th has index 8, so column 1 and row 1, and stands at 21, 21.
    const x = ((index % DAYS_IN_ROW) + 0.5) * PITCH
    const y = (Math.floor(index / DAYS_IN_ROW) + 0.5) * PITCH
    const square = (side: number) => roundedRect(x - side / 2, y - side / 2, side, side, radius)
    const fill = fills[dayType]
    if (fill) drawing.marks.push({ path: square(CELL), fill })
    if (dayType === DayType.Predict) {
      drawing.marks.push({ path: square(CELL - 1), fill: getColor('White'), stroke: ThemeColors[theme.predict] })
    }
    // A predicted day has no entry in `fills`, so its number is dark, as suits its white mark.
    drawing[fill ? 'light' : 'dark'].push({ value: index + 1, x, y })
  })
  return drawing
}
