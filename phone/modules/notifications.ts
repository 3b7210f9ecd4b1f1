/*
 * Keeps notifications in one list on iOS, while on Android each of these modules is null. Nothing
 * is fired when the time comes: an entry is pending or delivered depending on how its trigger
 * compares with the clock. Cancelling therefore removes only pending entries, and dismissing only
 * delivered ones. The permission's status lies in the same kept record.
 */
import { done, expoModule, type Fake } from '../native/Fake'
import { createPermission, unasked } from '../native/permission'

type Trigger = Record<'year' | 'month' | 'day' | 'hour' | 'minute' | 'second', number>

export const notifications = () => ({
  ...unasked(),
  scheduled: [] as { identifier: string; content: object; trigger: Trigger }[],
  badge: 0,
})

/** Loaded with the package, and never called. */
const UNUSED = [
  'ExpoPushTokenManager',
  'ExpoNotificationsEmitter',
  'ExpoNotificationsHandlerModule',
  'ExpoNotificationCategoriesModule',
  'ExpoBackgroundNotificationTasksModule',
]

export default (({ os, keep }) => {
  const kept = keep(notifications)
  // Months count from 1 in the trigger and from 0 in `Date`, so 3 becomes 2, which is March. A
  // trigger at this very millisecond is still pending.
  const isPending = ({ trigger: { year, month, day, hour, minute, second } }: (typeof kept.scheduled)[number]) =>
    new Date(year, month - 1, day, hour, minute, second).getTime() >= Date.now()

  // A delivered entry stays, even if it has the same identifier.
  const listWithout = (id: string) => kept.scheduled.filter((each) => !isPending(each) || each.identifier !== id)
  const permission = createPermission(os, kept)

  async function getPermissionsAsync() {
    const granted = permission.isGranted()
    return { status: kept.status, granted, ios: { allowsAlert: granted, allowsBadge: granted, allowsSound: granted } }
  }

  const modules = {
    ...Object.fromEntries(UNUSED.map((name) => [name, {}])),
    NotificationsServerRegistrationModule: { getRegistrationInfoAsync: done },
    ExpoNotificationPermissionsModule: {
      getPermissionsAsync,
      // The dialog's own answer is dropped, and the status is read again in the form that this
      // package expects.
      requestPermissionsAsync: () => permission.request().then(getPermissionsAsync),
    },
    ExpoNotificationScheduler: {
      async scheduleNotificationAsync(identifier: string, content: object, trigger: Trigger) {
        // Scheduling under a known identifier replaces the pending entry, so no two pending ones
        // share it.
        kept.scheduled = [...listWithout(identifier), { identifier, content, trigger }]
        return identifier
      },
      cancelScheduledNotificationAsync: async (identifier: string) => (kept.scheduled = listWithout(identifier)),
      getAllScheduledNotificationsAsync: async () => kept.scheduled.filter(isPending),
      cancelAllScheduledNotificationsAsync: async () =>
        (kept.scheduled = kept.scheduled.filter((each) => !isPending(each))),
    },
    ExpoNotificationPresenter: {
      // What is still pending stays scheduled.
      dismissAllNotificationsAsync: async () => (kept.scheduled = kept.scheduled.filter(isPending)),
    },
    ExpoBadgeModule: { setBadgeCountAsync: async (count: number) => (kept.badge = count) },
  }
  // On Android the names remain in the table with null, so that asking for one is not reported as
  // a missing fake.
  return Object.fromEntries(
    Object.entries(modules).map(([name, module]) => [name, os === 'ios' ? expoModule(module) : null]),
  )
}) satisfies Fake
