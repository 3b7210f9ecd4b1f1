/*
 * Builds the whole server around one database, one clock and one set of accounts, and returns its
 * areas together with a function that answers a request. The areas receive the same ground, so
 * setting the clock from a test reaches them together. Their endpoints are merged into one table
 * before the API is created from it.
 */
import { createApi } from './api.ts'
import { Accounts } from './areas/Accounts.ts'
import { Backups } from './areas/backups/Backups.ts'
import { PictureImport } from './areas/PictureImport.ts'
import { Reviews } from './areas/Reviews.ts'
import { Shares } from './areas/sharing/Shares.ts'
import { SignIns } from './areas/SignIns.ts'
import { Storefront } from './areas/Storefront.ts'
import { Records } from './areas/sync/Records.ts'
import { Streams } from './areas/sync/Streams.ts'
import { Unlocks } from './areas/Unlocks.ts'
import { type UserAction, userActionEndpoints } from './areas/userActions.ts'
import { Clock } from './Clock.ts'
import { Database, IN_MEMORY } from './Database.ts'

interface BackendOptions {
  signKey: string
  /** The SQLite file; without one everything lives in memory. */
  file?: string
  onUserAction?: (action: UserAction) => void
}

export type Backend = ReturnType<typeof createBackend>

/** The API without a socket. A test sets things through its areas: `server.unlocks.grant(userId)`. */
export function createBackend({ signKey, file = IN_MEMORY, onUserAction = () => {} }: BackendOptions) {
  const database = new Database(file)
  const clock = new Clock()
  const ground = { database, clock, accounts: new Accounts(database) }
  const records = new Records(ground)
  const shares = new Shares(ground, records)
  // Made ahead of the areas because the callback given to SignIns uses the same instance that is
  // returned as backups.
  const backups = new Backups(ground)
  const areas = {
    streams: new Streams(ground, records, shares),
    shares,
    signIns: new SignIns(ground, (userId, subject) => backups.welcome(userId, subject)),
    reviews: new Reviews(ground),
    unlocks: new Unlocks(ground),
    backups,
    pictureImport: new PictureImport(ground),
    storefront: new Storefront(ground),
  }

  const endpoints = userActionEndpoints(onUserAction)
  // Endpoint names must be unique across areas: with Object.assign, a later area would silently
  // replace an endpoint of the same name.
  for (const area of Object.values(areas)) Object.assign(endpoints, area.endpoints)
  const api = createApi(endpoints, database, signKey)

  return { ...areas, records, database, clock, signKey, answer: async (request: Request) => api.fetch(request) }
}
