import type { SystemCalendar } from './types'

const refuse = () => Promise.reject(new Error('the calendar is not linked on iOS'))

/** iOS reminds through notifications, so its build leaves the calendar's module out. */
export const systemCalendar: SystemCalendar = {
  checkPermission: async () => 'restricted',
  requestPermission: async () => 'restricted',
  saveCalendar: refuse,
  findCalendarIds: refuse,
  removeCalendar: refuse,
  saveEvent: refuse,
  removeEvents: refuse,
}
