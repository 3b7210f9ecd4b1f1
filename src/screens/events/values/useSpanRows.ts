import type { ReactNode } from 'react'

import { SleepTimeType } from '@/domain/events/EventType'
import { useMountedDialog } from '@/framework/ui/dialogs/useMountedDialog'
import type { GroupMenuItem } from '@/framework/ui/group-menu/MenuItem'
import { type TextKey, useTrans } from '@/texts/AppI18n'

import { type DayWords, formatClock, getDatePrefix } from '../dayOffset'
import type { SpanValue } from './openingValues'
import { KEEP_WHOLE } from './sections'
import { SleepTimeDialog } from './SleepTimeDialog'
import type { ValueDraft } from './useValueDraft'

/** The rows for the start and the end of a span. When she confirms either, the value counts as a span. */
export function useSpanRows(
  draft: ValueDraft<SpanValue>,
  words: DayWords,
  endQuestion: TextKey,
): [dialog: ReactNode, start: GroupMenuItem, end: GroupMenuItem] {
  const { t } = useTrans()
  const [dialog, askTime] = useMountedDialog(SleepTimeDialog, {})
  const { day, vv } = draft

  const row = (field: 's' | 'e', title: TextKey, question: TextKey): GroupMenuItem => ({
    title: t(title),
    // With large letters the time wraps too.
    ...KEEP_WHOLE,
    infoLines: 2,
    rightStyle: { maxWidth: '58%' },
    info: `${getDatePrefix(t, words, day, vv[field])} ${formatClock(vv[field])}`,
    action: () =>
      askTime(t(question), vv[field], day, (time) => draft.edit({ [field]: time, type: SleepTimeType.Span })),
  })

  return [dialog, row('s', 'status.startTime', 'status.selectStartTime'), row('e', 'status.endTime', endQuestion)]
}
