// All in whole days. In stored names "period" is the whole cycle and "duration" the days of bleeding.
export const DefaultPeriodDays = 28
export const MinPeriod = 14
export const MaxPeriod = 180

export const DefaultDurationDays = 5
export const MinDuration = 1
export const MaxDuration = 90
