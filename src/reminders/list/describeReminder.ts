import type { Reminder } from '../catalogue/Reminder'
import { getDateRelationLabel, getEventTypeLabel, getReminderName, type T } from '../catalogue/wording'
import { timesOf } from '../rules/notifySetting'

/** The two lines of a rule's row. */
export function describeReminder(reminder: Reminder, t: T): { title: string; subtitle: string } {
  const times = timesOf(reminder)
  const time = times.length === 1 ? times[0] : t('notify.remindTimes', { count: times.length })
  const relation = getDateRelationLabel(reminder, t)
  if (reminder.eventType === 'none') {
    return { title: reminder.name || relation, subtitle: t('notify.reminderSummaryNoEvent', { relation, time }) }
  }
  const event = getEventTypeLabel(reminder.eventType, t)
  return {
    title: reminder.name ? getReminderName(reminder, t) : t('notify.reminderName', { event, relation }),
    subtitle: t('notify.reminderSummary', { event, relation, time }),
  }
}
