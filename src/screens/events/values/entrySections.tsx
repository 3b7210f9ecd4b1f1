/** The sections of the value page whose rows open a keypad or a text prompt. */
import type { ReactNode } from 'react'

import { getEventMaxValue } from '@/domain/events/eventLimits'
import { EventType } from '@/domain/events/EventType'
import { getEventUnitName, type MeasuredType, transEventValue, transOriginEventValue } from '@/domain/events/eventUnits'
import { getEventValueName } from '@/domain/events/eventValueNames'
import { useEventUnitKey } from '@/engine/events/eventHooks'
import { useNumberDlg, usePromptDlg } from '@/framework/ui/dialogs/DialogHooks'
import { getColor } from '@/resources/colors'
import { getBaseIcon, getIcon } from '@/resources/pictures/IconRegistry'
import type { Picture } from '@/resources/pictures/Picture'
import { useTrans } from '@/texts/AppI18n'

import { BodySizeTypes } from './openingValues'
import { KEEP_WHOLE, Section } from './sections'
import type { ValueDraft } from './useValueDraft'

interface EntryProps {
  /** Of the event type. */
  name: string
  draft: ValueDraft
}

const TEXT_ICON = getBaseIcon('lineal-color', 'text-letter')

/** The types that are measured as one number. */
type SingleMeasure = Exclude<MeasuredType, typeof EventType.BloodPressure>

/**
 * The Record type demands a picture for each single measure: a newly measured type does not
 * compile until it has one here.
 */
const ICONS: Record<SingleMeasure, Picture> = {
  [EventType.Weight]: getIcon('weight'),
  [EventType.Height]: getIcon('height'),
  [EventType.Temper]: getIcon('temperature'),
  [EventType.HeartRate]: getIcon('heart-rate'),
  [EventType.BloodSugar]: getIcon('blood-sugar'),
  [EventType.ChestCircum]: getIcon('bust'),
  [EventType.WaistCircum]: getIcon('waist'),
  [EventType.HipCircum]: getIcon('hip'),
  [EventType.DrinkWater]: getBaseIcon('lineal-color', 'drink'),
}

/**
 * The draft keeps the amount in the stored unit; unitKey serves its display alone. The keypad
 * converts on the way in and out, so what it returns can go straight into the draft.
 */
export function MeasurementSection({ name, draft, type }: EntryProps & { type: SingleMeasure }) {
  const { t } = useTrans()
  const { vv } = draft
  const [keypad, askAmount, unitKey] = useKeypad(type)
  const valueTitle = name + t('event.valueSuffix')
  const row = {
    title: type === EventType.DrinkWater ? t('event.drinkWaterAmount') : valueTitle,
    icon: ICONS[type],
    info: getEventValueName(t, type, vv.value, unitKey),
    ...KEEP_WHOLE,
    // The keypad is titled with the event's value even for water, whose row has a title of its
    // own.
    action: () => askAmount(valueTitle, Number(vv.value), (value) => draft.edit({ value })),
  }
  return (
    <>
      <Section title={name} rows={[row]} />
      {keypad}
    </>
  )
}

/**
 * Both rows share one keypad. The title and the callback given with each request decide which side
 * is being entered, and the computed key makes the edit touch that side alone. The unit is written
 * out because it does not depend on a choice of hers.
 */
export function PressureSection({ name, draft }: EntryProps) {
  const { t } = useTrans()
  const [keypad, askAmount] = useKeypad(EventType.BloodPressure)
  const rows = (['systolic', 'diastolic'] as const).map((side) => {
    const title = t(`event.${side}`)
    const amount = draft.vv[side] ?? 0
    return {
      title,
      icon: getIcon(`blood-pressure-${side}`),
      info: `${amount} mmHg`,
      ...KEEP_WHOLE,
      action: () => askAmount(title, amount, (entered) => draft.edit({ [side]: entered })),
    }
  })
  return (
    <>
      <Section title={name} rows={rows} />
      {keypad}
    </>
  )
}

/**
 * The value is text here, not a number. An empty name is let through, and blanks alone are trimmed
 * to an empty one; findRefusal is what turns it down for a customized type.
 */
export function NameSection({ name, draft }: EntryProps) {
  const { t } = useTrans()
  const [dialog, prompt] = usePromptDlg({ allowEmpty: true })
  const value = String(draft.vv.value)
  const title = t('event.inputName')
  const row = {
    title: t('common.name'),
    icon: TEXT_ICON,
    info: value,
    action: () => prompt({ title, placeholder: title, value, onOK: (text) => draft.edit({ value: text.trim() }) }),
  }
  return (
    <>
      <Section title={name} rows={[row]} />
      {dialog}
    </>
  )
}

/**
 * The target is not part of the draft: it comes in as a prop and leaves through onChange, in
 * kilograms whatever unit is shown. Zero stands for no target, so confirming an empty keypad
 * clears it.
 */
export function WeightTargetSection({ target, onChange }: { target: number; onChange: (kilograms: number) => void }) {
  const { t } = useTrans()
  const [keypad, askAmount, unitKey] = useKeypad(EventType.Weight)
  const row = {
    title: t('event.weightTargetValueTitle'),
    subTitle: t('event.weightTargetHint'),
    subTitleLines: 2,
    icon: getBaseIcon('lineal-color', 'target'),
    info: target > 0 ? getEventValueName(t, EventType.Weight, target, unitKey) : t('common.none'),
    ...KEEP_WHOLE,
    action: () => askAmount(t('event.weightTargetValue'), target, onChange),
  }
  return (
    <>
      <Section title={t('event.weightTargetGlobal')} rows={[row]} />
      {keypad}
    </>
  )
}

type AskAmount = (title: string, amount: number, onEntered: (amount: number) => void) => void

/** Asks for an amount in the unit she has chosen. Amounts go in and come out in the stored unit. */
function useKeypad(type: EventType): [dialog: ReactNode, ask: AskAmount, unitKey: string | undefined] {
  const { t } = useTrans()
  const unitKey = useEventUnitKey(type)
  const [dialog, show] = useNumberDlg({
    canEmpty: true,
    confirmText: t('dlg.ok'),
    numberColor: getColor('Pink-40'),
    backspaceImage: getBaseIcon('lineal-color', 'input-backspace'),
  })

  // Converts the amount for display, lets her type in her unit and converts the entry back before
  // handing it on. With Fahrenheit chosen, a stored 36.5 opens as 97.7, and an entered 97.7 comes
  // back as 36.5.
  const ask: AskAmount = (title, amount, onEntered) => {
    // Zero means no reading and skips the conversion, which would turn 0 °C into 32 °F.
    const shown = amount && transEventValue(type, amount, unitKey)
    // Body sizes and blood pressure without a reading open as an empty field; the other types open
    // showing 0.
    const opensEmpty = !shown && (BodySizeTypes.includes(type) || type === EventType.BloodPressure)
    // If she enters nothing, there is no reading, in any unit: 0 °F would otherwise be stored as -17.8 °C.
    const onOK = (entered: number | null) => onEntered(entered ? transOriginEventValue(type, entered, unitKey) : 0)
    // The limit is kept in the stored unit, so it is converted too: it has to be compared with
    // what she types.
    show(title, opensEmpty ? '' : shown, onOK, undefined, {
      unit: getEventUnitName(t, type, unitKey),
      maxValue: transEventValue(type, getEventMaxValue(type), unitKey),
      floatBase: 100,
    })
  }

  return [dialog, ask, unitKey]
}
