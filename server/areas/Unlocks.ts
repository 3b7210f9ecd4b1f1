import type { Endpoints } from '../api.ts'
import { Area } from './Area.ts'

/** The maker's way to let in somebody who is shut out by her own app lock. A grant lasts until the server stops. */
export class Unlocks extends Area {
  private readonly granted = new Set<number>()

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
