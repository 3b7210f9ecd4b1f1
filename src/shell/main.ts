import { AppManifest } from '@/framework/config'
import { registerBackgroundTask } from '@/platform/background-task'
import { host } from '@/platform/host'
import { timeZone } from '@/platform/time-zone'
import { WidgetHeadlessTask } from '@/settings'

timeZone.note()

// The bundler evaluates this condition, so each build holds only one of the two.
host.start(AppManifest.name, () =>
  process.env.EXPO_PUBLIC_SHOWROOM === '1' ? require('./showroom/Showroom').Showroom : require('./root/App').App,
)

if (process.env.EXPO_PUBLIC_JOURNEYS === '1') require('./journeyDoor').openJourneyDoor()

if (process.env.EXPO_PUBLIC_SHOWROOM !== '1') {
  registerBackgroundTask('WidgetTask', (data) => WidgetHeadlessTask(require('./application').application, data))
}
