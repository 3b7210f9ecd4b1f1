export type TaskData = { type?: string } | null | undefined

/** The phone may start such a task with no view of the application on screen, and keeps it alive until it ends. */
export type RegisterBackgroundTask = (name: string, run: (data: TaskData) => Promise<void>) => void
