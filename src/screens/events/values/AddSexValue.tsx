/*
 * Shows the page for one intimacy inside ValuePage, which does the saving, the deleting and the
 * question on leaving. The draft made here holds the value being edited: the choice grid, the two
 * ticks and the span rows change it, and ValuePage reads it when she saves. The ticks set the
 * value's type, while the span rows show its start and end.
 */
import { StyleSheet, View } from 'react-native'

import { SexTimeType } from '@/domain/events/EventType'
import { useEditedMemberKey } from '@/engine/members/memberHooks'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useRead } from '@/framework/store/hooks'
import { RoundTick } from '@/framework/ui/tick/RoundTick'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { DayWords } from '../dayOffset'
import { openSexValue } from './openingValues'
import { ChoiceSection, Section } from './sections'
import { useSpanRows } from './useSpanRows'
import { useValueDraft } from './useValueDraft'
import { ValuePage } from './ValuePage'

/** Adds, changes or deletes one intimacy: its protection and, if she remembers, its time. */
export function AddSexValue({ navigation, route }: ScreenProps<'AddSexValue'>) {
  const { t } = useTrans()
  const { event } = route.params
  const memberKey = useEditedMemberKey(route.params.memberKey)
  const hasFertility = useRead((app) => app.PeriodService.isFertilityAvailable(memberKey))
  // useTime stands after the spread, so it wins over any useTime among the route's params.
  const draft = useValueDraft({ ...route.params, useTime: false }, openSexValue)
  // Without a stored span, openSexValue offers the half hour before the opening time, say 21:10 to
  // 21:40, and a missing type becomes None. The rows then show times although the tick for a
  // forgotten time is on.
  const [spanDialog, start, end] = useSpanRows(draft, DayWords.intimacy, 'status.selectEndTime')

  const tickFor = (type: SexTimeType, label: string) => (
    <Touchable
      role="radio"
      label={label}
      checked={draft.vv.type === type}
      style={styles.tick}
      onPress={() => draft.edit({ type })}
    >
      <RoundTick size={20} ticked={draft.vv.type === type} />
    </Touchable>
  )

  return (
    <ValuePage draft={draft} memberKey={memberKey} title={t('event.recordTitleTemplate', { name: t(event.nameKey) })}>
      <ChoiceSection
        title={t('event.sexLabel')}
        event={event}
        chosen={draft.vv.value}
        onSelect={(value) => draft.edit({ value })}
      />
      <Section
        title={t('notify.timeLabel')}
        rows={[{ title: t('event.forgotTime'), iconComponent: tickFor(SexTimeType.None, t('event.forgotTime')) }]}
      />
      <View>
        <Section rows={[start, end].map((row) => ({ ...row, iconComponent: <View style={styles.blank} /> }))} />
        <View style={styles.overStart}>{tickFor(SexTimeType.Span, t('event.byTime'))}</View>
      </View>
      {hasFertility && (
        <Section
          title={t('event.reference')}
          rows={[
            {
              title: t('titles.fertilityInfoTitle'),
              icon: getBaseIcon('lineal-black', 'text-percent'),
              action: () => navigation.navigate('FertilityInfo', { memberKey, dateTime: draft.day }),
            },
          ]}
        />
      )}
      {spanDialog}
    </ValuePage>
  )
}

/**
 * A tick takes touches over 15 + 20 + 15 = 50 in width, but its negative margin leaves it 35 in
 * the row, the same as blank. Change these together, or the row titles no longer line up.
 */
const styles = StyleSheet.create({
  // Stands where a row's icon would, and takes touches from all around it.
  tick: { paddingVertical: 20, paddingHorizontal: 15, marginLeft: -15 },
  // Laid over the start row, since a screen reader finds no control inside another.
  overStart: { position: 'absolute', top: 11, left: 17 },
  blank: { width: 35 },
})
