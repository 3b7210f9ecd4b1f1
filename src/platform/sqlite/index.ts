import { defaultDatabaseDirectory, deleteDatabaseAsync } from 'expo-sqlite'

import { openExpoConnection } from './expoConnection'
import type { DeviceSqlite } from './types'

/** Where earlier versions kept the database too. The module's own folder lies directly in it, on both systems. */
const documentsFolder = (): string => defaultDatabaseDirectory.replace(/\/SQLite\/?$/, '')

export const sqlite: DeviceSqlite = {
  open: (fileName) => openExpoConnection(fileName, documentsFolder()),
  remove: (fileName) => deleteDatabaseAsync(fileName, documentsFolder()),
  // A phone runs the application only once, and its driver can simply try again.
  onOpenElsewhere: () => () => {},
  recover: () => {},
}
