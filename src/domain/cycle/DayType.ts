/** What a day is in the cycle. Every kind but "normal" is also the key of its colour in the theme. */
export const DayType = {
  Normal: 'normal',
  Period: 'period',
  Ovulation: 'ovulation',
  Follicular: 'follicular',
  Luteal: 'luteal',
  Predict: 'predictPeriod',
  RecordOvulation: 'recordOvulation',
  PredictOvulation: 'predictOvulation',
} as const
export type DayType = (typeof DayType)[keyof typeof DayType]
