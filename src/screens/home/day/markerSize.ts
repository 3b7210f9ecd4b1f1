const FULL_SIZE = 9
const LEAST_SIZE = 6
/** The size of the percent sign, as a share of the font size. */
export const PERCENT_SCALE = 7 / 9
/** Stays free before the next day, so that she sees which day a marker belongs to. */
const CLEARANCE = 3.5

/** As a share of the font size. */
const FIGURE_WIDTH = 0.6
const SIGN_WIDTHS: Partial<Record<string, number>> = { '.': 0.25, '%': 0.95 * PERCENT_SCALE, w: 0.85 }

/** The font size at which a marker fits into the gap between two days. */
export function getMarkerSize(text: string, gap: number): number {
  const width = text.split('').reduce((sum, sign) => sum + (SIGN_WIDTHS[sign] ?? FIGURE_WIDTH), 0)
  return Math.max(LEAST_SIZE, Math.min(FULL_SIZE, Math.floor((2 * (gap - CLEARANCE)) / width) / 2))
}
