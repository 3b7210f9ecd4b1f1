import type { ModuleManager } from '@/framework/modules/ModuleManager'
import type { TaskData } from '@/platform/background-task/types'

/** Once the task has ended the phone may stop the script, so what the start has set off gets time to finish. */
const STAY_MS = 8000

/** What the widget runs when it wants fresh data, whether or not the application is open. */
export async function WidgetHeadlessTask(application: ModuleManager, data: TaskData): Promise<void> {
  if (!data) return
  await application.startup()
  if (data.type === 'refresh') await application.services.WidgetService.updateData()
  await new Promise<void>((resolve) => setTimeout(resolve, STAY_MS))
}
