/** What can be logged about a day. The codes are stored and synced, so none of them may ever change its meaning. */
export const EventType = {
  None: 0,
  Weight: 1,
  Sleep: 2,
  Temper: 3,
  Flow: 4,
  Pain: 5,
  Feeling: 6,
  Sex: 7,
  Head: 8,
  Abdomen: 9,
  BodySymptom: 10,
  Diary: 11,
  FlowColor: 12,
  Height: 13,
  LeucorrheaState: 14,
  LeucorrheaShape: 15,
  LeucorrheaAmount: 16,
  Ovulation: 17,
  ExcrementState: 18,
  ExcrementShape: 19,
  OtherStatus: 20,
  PainKiller: 21,
  Fertility: 22,
  Nutrition: 23,
  Contraception: 24,
  CommonMedicine: 25,
  DrinkWater: 26,
  Nutrient: 27,
  Meals: 28,
  IndoorSport: 29,
  OutdoorSport: 30,
  BallSport: 31,
  OtherSport: 32,
  BloodPressure: 33,
  HeartRate: 34,
  BloodSugar: 35,
  ChestCircum: 36,
  WaistCircum: 37,
  HipCircum: 38,
  /** Reserved: it has no row in the catalogue. */
  OtherIndicator: 39,
  Gynaecology: 40,
  CustomMedicine: 41,
  CustomSymptom: 42,
  CustomFood: 43,
} as const
export type EventType = (typeof EventType)[keyof typeof EventType]

export const EventGroup = { Status: 1, Symptom: 2, Note: 3, Medicine: 4, FoodDrink: 5, Sport: 6, Indicator: 7 } as const
export type EventGroup = (typeof EventGroup)[keyof typeof EventGroup]

/** The types that only make sense while periods are tracked. */
export const PeriodEventTypes: readonly EventType[] = Object.freeze([
  EventType.Flow,
  EventType.FlowColor,
  EventType.Pain,
  EventType.Ovulation,
])

/** The types that are neither offered nor shown for a minor. */
export const MinorAvoidEventTypes: readonly EventType[] = Object.freeze([EventType.Sex, EventType.Contraception])

/** How a night was entered: as a bare duration, or from one clock time to another. */
export const SleepTimeType = { Hours: 'hours', Span: 'span' } as const
export type SleepTimeType = (typeof SleepTimeType)[keyof typeof SleepTimeType]

export const SexTimeType = { None: 'none', Span: 'span' } as const
export type SexTimeType = (typeof SexTimeType)[keyof typeof SexTimeType]
