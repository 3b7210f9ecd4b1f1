import { openExpoConnection } from './expoConnection'
import type { DeviceSqlite } from './types'

export const sqlite: DeviceSqlite = {
  open: openExpoConnection,
  // A phone runs the application once, and its driver simply tries again.
  onOpenElsewhere: () => () => {},
  recover: () => {},
}
