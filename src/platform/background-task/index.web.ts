import type { RegisterBackgroundTask, TaskData } from './types'

// A task is started by the window's event of its name, with the task's data as its detail:
// dispatchEvent(new CustomEvent('WidgetTask', { detail: { type: 'refresh' } }))
export const registerBackgroundTask: RegisterBackgroundTask = (name, run) =>
  window.addEventListener(name, (event) => void run((event as CustomEvent<TaskData>).detail))
