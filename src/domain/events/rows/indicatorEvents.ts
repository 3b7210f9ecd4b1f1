import { defineEvent } from '../EventInfo'
import { EventType } from '../EventType'

export const indicatorEvents = [
  defineEvent({ type: EventType.Temper, nameKey: 'types.temper', kind: 'entries', folder: 'indicator/temperature' }),
  defineEvent({ type: EventType.Weight, nameKey: 'types.weight', kind: 'entries', folder: 'indicator/weight' }),
  defineEvent({ type: EventType.Height, nameKey: 'types.height', kind: 'entries', folder: 'indicator/height' }),
  defineEvent({
    type: EventType.HeartRate,
    nameKey: 'types.heart_rate',
    kind: 'entries',
    folder: 'indicator/heart-rate',
  }),
  defineEvent({
    type: EventType.BloodPressure,
    nameKey: 'types.blood_pressure',
    kind: 'entries',
    folder: 'indicator/blood-pressure',
  }),
  defineEvent({
    type: EventType.BloodSugar,
    nameKey: 'types.blood_sugar',
    kind: 'entries',
    folder: 'indicator/blood-sugar',
  }),
  defineEvent({
    type: EventType.ChestCircum,
    nameKey: 'types.chest_circum',
    kind: 'entries',
    folder: 'indicator/bust',
  }),
  defineEvent({
    type: EventType.WaistCircum,
    nameKey: 'types.waist_circum',
    kind: 'entries',
    folder: 'indicator/waist',
  }),
  defineEvent({ type: EventType.HipCircum, nameKey: 'types.hip_circum', kind: 'entries', folder: 'indicator/hip' }),
]
