import type { Endpoints } from '../api.ts'
import type { Accounts } from './Accounts.ts'

/** The maker's way to let in somebody who is shut out by her own app lock. A grant ends with the server's run. */
export class Unlocks {
  private readonly accounts: Accounts
  private readonly granted = new Set<number>()

  constructor(accounts: Accounts) {
    this.accounts = accounts
  }

  readonly endpoints: Endpoints = {
    shouldForceUnlock: {
      signed: true,
      answer: (params) => ({ unlock: this.granted.has(this.accounts.authenticate(params)) }),
    },
  }

  grant(userId: number): void {
    this.granted.add(userId)
  }
}
