/** A few short texts that belong to the device and are needed before the database is open. */
export interface KeyValueStore {
  get(key: string): string | null
  set(key: string, value: string): void
}
