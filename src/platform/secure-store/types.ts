/** Secrets that never leave this device, not even in its backup. A key is made of letters, digits, ".", "-" and "_". */
export interface SecureStore {
  get(key: string): Promise<string | null>
  set(key: string, secret: string): Promise<void>
  remove(key: string): Promise<void>
}
