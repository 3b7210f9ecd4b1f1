/*
 * Shows the page for one sleep, which is held either as a span or as a bare duration. The value's
 * type says which of the two counts, and both stay in one draft, so the rows of the other way keep
 * something to show. Dialogs feed their answers into the draft, and ValuePage saves it, unless the
 * span is refused.
 */
import { StyleSheet, View } from 'react-native'

import { EventType, SleepTimeType } from '@/domain/events/EventType'
import { getEventValueName, splitSleepHours } from '@/domain/events/eventValueNames'
import { useEditedMemberKey } from '@/engine/members/memberHooks'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useSelectDateDlg, useSelectTimeDlg } from '@/framework/ui/dialogs/DialogHooks'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { RoundTick } from '@/framework/ui/tick/RoundTick'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { getColor } from '@/resources/colors'
import { getBaseIcon, getIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { DayWords } from '../dayOffset'
import { pageStyles } from '../pageStyles'
import { clockAt, moveSleep, openSleepValue } from './openingValues'
import { KEEP_WHOLE, Section } from './sections'
import { useSpanRows } from './useSpanRows'
import { useValueDraft } from './useValueDraft'
import { ValuePage } from './ValuePage'

/** Adds, changes or deletes one sleep: from one clock time to another, or as a bare duration. */
export function AddSleepValue({ route }: ScreenProps<'AddSleepValue'>) {
  const { t } = useTrans()
  const memberKey = useEditedMemberKey(route.params.memberKey)
  const draft = useValueDraft(route.params, openSleepValue)
  const [spanDialog, start, end] = useSpanRows(draft, DayWords.sleep, 'dlg.selectFinishTime')
  const [durationDialog, askDuration] = useSelectTimeDlg()
  const [dateDialog, askDate] = useSelectDateDlg({ noFuture: true })
  const { day, vv } = draft
  const isSpan = vv.type === SleepTimeType.Span

  // The duration is picked as a clock time and stored as hours with the minutes in the two
  // decimals: 7 hours 30 minutes becomes (7 * 100 + 30) / 100 = 7.3, not 7.5. As it is read off a
  // clock, it stays below 24 hours. Picking one also switches the type to a bare duration.
  function onSelectHours() {
    const { hours, minutes } = splitSleepHours(Number(vv.value))
    askDuration(t('event.selectSleepDuration'), clockAt(hours, minutes), (chosen) =>
      draft.edit({ value: (chosen.getHours() * 100 + chosen.getMinutes()) / 100, type: SleepTimeType.Hours }),
    )
  }

  // Changing the date moves the whole night, not just the record's day: 22:00 on the 9th to 06:00
  // on the 10th, moved from the 10th to the 8th, becomes 22:00 on the 7th to 06:00 on the 8th. The
  // value and the day go into the draft in one edit, so they stay in step.
  function onSelectDate() {
    askDate(t('dlg.selectDate'), day, (chosen) => {
      const moved = moveSleep(draft, chosen.getTime())
      draft.edit(moved.vv, moved.day)
    })
  }

  // The order of start and end matters for a span alone, since a bare duration carries a start and
  // an end that do not count. Equal times pass.
  return (
    <ValuePage
      draft={draft}
      memberKey={memberKey}
      title={t('titles.addSleepValueTitle')}
      refusal={isSpan && vv.s > vv.e ? t('status.startTimeNeedBeforeEndTime') : undefined}
    >
      <Section
        title={<Way title={t('event.byTime')} on={isSpan} onPress={() => draft.edit({ type: SleepTimeType.Span })} />}
        rows={[
          { ...start, icon: getBaseIcon('lineal-color', 'time-start') },
          { ...end, icon: getBaseIcon('lineal-color', 'time-stop') },
        ]}
      />
      <Section
        title={
          <Way title={t('event.byDuration')} on={!isSpan} onPress={() => draft.edit({ type: SleepTimeType.Hours })} />
        }
        rows={[
          {
            title: t('status.sleepHours'),
            icon: getIcon('sleep'),
            info: getEventValueName(t, EventType.Sleep, vv.value),
            ...KEEP_WHOLE,
            action: onSelectHours,
          },
        ]}
      />
      <Section
        title={<View style={styles.divider} />}
        rows={[
          {
            title: t('status.recordDate'),
            icon: getBaseIcon('lineal-color', 'calendar'),
            info: DateTimeUtil.getFormatDate(day),
            ...KEEP_WHOLE,
            action: onSelectDate,
          },
        ]}
      />
      {spanDialog}
      {durationDialog}
      {dateDialog}
    </ValuePage>
  )
}

/**
 * One of the two radio choices. It stands as the title of a Section, which renders a title that is
 * not a string as it is.
 */
function Way({ title, on, onPress }: { title: string; on: boolean; onPress: () => void }) {
  return (
    <Touchable role="radio" checked={on} style={[pageStyles.titleLine, styles.way]} onPress={onPress}>
      <RoundTick size={20} ticked={on} />
      <VeltoText style={pageStyles.title}>{title}</VeltoText>
    </Touchable>
  )
}

/**
 * The bottom margin of -10 cancels the top margin of 10 that Section gives its rows. The divider
 * has 22 above it and 12 + 10 = 22 below it.
 */
const styles = StyleSheet.create({
  way: { justifyContent: 'flex-start', gap: 8, height: 40, marginTop: 12, marginBottom: -10 },
  divider: { height: 1, marginTop: 22, marginBottom: 12, marginHorizontal: 8, backgroundColor: getColor('Gray-15') },
})
