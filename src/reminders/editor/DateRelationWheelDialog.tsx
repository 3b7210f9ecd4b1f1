/*
 * Asks for a relation such as "before" and a number of days on two wheels, and hands the pair to
 * the caller. Opening the dialog passes the current relation and a callback, which are turned into
 * the dialog's state. The wheels update that state, and OK reads it and calls back.
 */
import type { Ref } from 'react'
import { StyleSheet } from 'react-native'

import { ConfirmFrame } from '@/framework/ui/dialogs/ConfirmFrame'
import type { DialogHandle } from '@/framework/ui/dialogs/CuteAlert'
import { WheelArea } from '@/framework/ui/dialogs/DialogBody'
import { useDialog } from '@/framework/ui/dialogs/useDialog'
import { numberOptions } from '@/framework/ui/wheel/PickerOption'
import { Wheel } from '@/framework/ui/wheel/Wheel'
import { WheelLabel, WheelRow } from '@/framework/ui/wheel/WheelRow'
import { type TextKey, useTrans } from '@/texts/AppI18n'

import { RANGE_RELATIONS, type RangeRelation } from '../catalogue/NotifyCatalog'
import { OFFSET_DAYS, type Relation } from './choices'

/**
 * `satisfies` makes the build fail when a range relation has no label, and keeps the exact key
 * names for t().
 */
const LABEL_KEYS = {
  before: 'notify.relationBefore',
  after: 'notify.relationAfter',
  nth: 'notify.relationNth',
  lastNth: 'notify.relationLastNth',
  every: 'notify.relationEvery',
} satisfies Record<RangeRelation, TextKey>

interface DateRelationWheelDialogProps {
  ref?: Ref<DialogHandle<[current: Relation, onConfirm: (chosen: Relation) => void]>>
}

/**
 * The callback travels with the choice, so OK answers the caller of this opening. It is optional
 * because the first state exists before any opening.
 */
interface Choice extends Relation {
  onConfirm?: (chosen: Relation) => void
}

const FIRST_CHOICE: Choice = { offsetType: 'before', offsetDays: 1 }

/** The relation to a span of days, and its number of days, on two wheels. */
export function DateRelationWheelDialog({ ref }: DateRelationWheelDialogProps) {
  const { t } = useTrans()
  // Fits the incoming relation to the wheels. 'on' is no range relation and becomes 'before'; 0
  // days become 1. The upper limit is the length of OFFSET_DAYS, which is right only while that
  // list counts up from 1 without gaps.
  const { frame, state, getLatest, update } = useDialog(ref, FIRST_CHOICE, (_held, current, onConfirm): Choice => ({
    offsetType: RANGE_RELATIONS.find((type) => type === current.offsetType) ?? FIRST_CHOICE.offsetType,
    offsetDays: Math.min(Math.max(current.offsetDays, 1), OFFSET_DAYS.length),
    onConfirm,
  }))

  // The callback is split off, so that the caller gets only the relation.
  const onOK = () => {
    const { onConfirm, ...relation } = getLatest()
    onConfirm?.(relation)
  }

  return (
    <ConfirmFrame ref={frame} title={t('notify.dateLabel')} onOK={onOK}>
      <WheelArea>
        <WheelRow>
          <Wheel
            label={t('notify.dateLabel')}
            options={RANGE_RELATIONS.map((value) => ({ value, label: t(LABEL_KEYS[value]) }))}
            value={state.offsetType}
            onChange={(offsetType) => update({ offsetType })}
            style={styles.relations}
          />
          <Wheel
            label={t('date.unitDays_other')}
            options={numberOptions(OFFSET_DAYS)}
            value={state.offsetDays}
            onChange={(offsetDays) => update({ offsetDays })}
            style={styles.days}
          />
          <WheelLabel>{t('event.dayUnit')}</WheelLabel>
        </WheelRow>
      </WheelArea>
    </ConfirmFrame>
  )
}

const styles = StyleSheet.create({
  relations: { width: 116 },
  days: { width: 60 },
})
