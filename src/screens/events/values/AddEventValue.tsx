/*
 * Builds the entry page for one event type and saves what belongs to it beyond the value itself.
 * useValueDraft holds the value, and the sections on the page change it through draft.edit. The
 * weight target and the wish to keep a custom name are local state, which saveExtras writes to the
 * services; ValuePage receives that function together with the draft and any refusal.
 */
import { useState } from 'react'

import { EventType } from '@/domain/events/EventType'
import { isMeasured } from '@/domain/events/eventUnits'
import { valuesOf } from '@/engine/events/eventValues'
import { useEditedMemberKey, useMemberSetting } from '@/engine/members/memberHooks'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useRead, useService } from '@/framework/store/hooks'
import { switchRow } from '@/framework/ui/group-menu/switchRow'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { withName } from '../customNames'
import { hasEnumValues } from '../items/itemLayout'
import { DateTimeSection } from './DateTimeSection'
import { MeasurementSection, NameSection, PressureSection, WeightTargetSection } from './entrySections'
import { newEventValue } from './openingValues'
import { findRefusal } from './refusal'
import { ChoiceSection, Section } from './sections'
import { useValueDraft, type ValueDraft } from './useValueDraft'
import { ValuePage } from './ValuePage'

/** In kilograms. A smaller difference comes only from rounding in another unit. */
const TARGET_TOLERANCE = 0.01

/** Adds, changes or deletes one measurement, one choice from the catalogue, or one of her own names. */
export function AddEventValue({ route }: ScreenProps<'AddEventValue'>) {
  const { t } = useTrans()
  const events = useService('EventService')
  const members = useService('MemberService')
  const { event } = route.params
  const { type } = event
  const name = t(event.nameKey)

  const memberKey = useEditedMemberKey(route.params.memberKey)
  // The last value of the member's latest event of this type, or undefined if it has none. It is
  // handed to newEventValue for a fresh entry.
  const last = useRead((app) => valuesOf(app.EventService.getLastEvent(type, memberKey)).at(-1))
  // A stored value wins, so changing an existing entry opens with what was saved; a new one is
  // made up only where nothing is stored.
  const draft = useValueDraft(route.params, (time, stored) => stored ?? newEventValue(type, time, last))
  const [addCustomized, setAddCustomized] = useState(false)
  // A missing target becomes 0, which keeps the subtraction in saveExtras a number.
  const storedTarget = useMemberSetting(memberKey).weightTarget || 0
  const [enteredTarget, setEnteredTarget] = useState<number>()
  // Until she enters a target the stored one shows through, and the difference in saveExtras is 0.
  // An entered 0 counts as an entry, which `||` would lose.
  const target = enteredTarget ?? storedTarget
  const refusal = findRefusal(type, draft.vv)

  async function saveExtras() {
    const customName = String(draft.vv.value)
    const names = events.getCustomValues(type)
    // Getting the same list back from withName means there is nothing to add, so the write is
    // skipped. The write itself applies withName again to the list stored at that moment, not to
    // the one read here.
    if (addCustomized && withName(names, customName) !== names) {
      await events.changeCustomValues(type, (stored) => withName(stored, customName))
    }
    // With 60 stored, 60.005 is not written but 60.5 is.
    if (Math.abs(target - storedTarget) > TARGET_TOLERANCE) {
      await members.updateMemberSetting(memberKey, 'weightTarget', target)
    }
  }

  // The switch is no part of the value, so edit is called without one, as it also is for the
  // weight target.
  function onAddCustomized(on: boolean) {
    setAddCustomized(on)
    draft.edit()
  }

  function onWeightTarget(kilograms: number) {
    setEnteredTarget(kilograms)
    draft.edit()
  }

  return (
    <ValuePage
      draft={draft}
      memberKey={memberKey}
      title={t('event.recordTitleTemplate', { name })}
      refusal={refusal && t(refusal)}
      saveExtras={saveExtras}
    >
      {hasEnumValues(event) ? (
        <ChoiceSection title={name} event={event} chosen={draft.vv.value} onSelect={(value) => draft.edit({ value })} />
      ) : (
        <EntrySection name={name} draft={draft} />
      )}
      <DateTimeSection draft={draft} />
      {event.isCustomized && <FrequentSection on={addCustomized} onChange={onAddCustomized} />}
      {type === EventType.Weight && <WeightTargetSection target={target} onChange={onWeightTarget} />}
    </ValuePage>
  )
}

/**
 * Picks the input for a type without catalogue choices. Blood pressure is tested first, so it gets
 * its own section whatever isMeasured says of it; what is not measured is entered as a name.
 */
function EntrySection(props: { name: string; draft: ValueDraft }) {
  const { type } = props.draft
  if (type === EventType.BloodPressure) return <PressureSection {...props} />
  return isMeasured(type) ? <MeasurementSection {...props} type={type} /> : <NameSection {...props} />
}

/**
 * Keeps no state of its own: the switch's position lives in AddEventValue, where saveExtras needs
 * it.
 */
function FrequentSection({ on, onChange }: { on: boolean; onChange: (on: boolean) => void }) {
  const { t } = useTrans()
  const row = { title: t('event.addFrequentRecord'), icon: getBaseIcon('lineal-color', 'button-add') }
  return <Section title={t('event.addFrequentGroup')} rows={[switchRow(row, on, onChange)]} />
}
