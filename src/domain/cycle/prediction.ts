/** How the length of the next cycle is found. */
export const PredictionMethod = Object.freeze({
  Configured: 'configured',
  MostFrequent: 'mostFrequent',
  Average: 'average',
  AI: 'ai',
} as const)
export type PredictionMethod = (typeof PredictionMethod)[keyof typeof PredictionMethod]

/** What the calendar marks besides periods: nothing, the ovulation window, or all three phases of the cycle. */
export const OvulationType = { None: 'none', Ovulation: 'ovulation', Luteal: 'luteal' } as const
export type OvulationType = (typeof OvulationType)[keyof typeof OvulationType]

export const DefaultOvulationType = OvulationType.Ovulation
