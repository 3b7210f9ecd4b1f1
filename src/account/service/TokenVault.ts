import { jsonSlot } from '@/platform/key-value/jsonSlot'
import type { KeyValueStore } from '@/platform/key-value/types'
import type { SecureStore } from '@/platform/secure-store/types'

const keyOf = (userId: number) => `accessToken.${userId}`

/** The access tokens: one entry of the secure store for each user, and a copy in memory for the requests. */
export class TokenVault {
  private readonly tokens = new Map<number, string>()
  /** The secure store cannot list its entries. Without this note, one left by a kill would stay for ever. */
  private readonly holders

  constructor(
    private readonly secureStore: SecureStore,
    keyValueStore: KeyValueStore,
  ) {
    this.holders = jsonSlot<{ userIds: number[] }>(keyValueStore, 'tokenHolders', { userIds: [] })
  }

  get(userId: number): string | null {
    return this.tokens.get(userId) ?? null
  }

  getLastHolder(): number | undefined {
    return this.holders.read().userIds.at(-1)
  }

  async load(userId: number): Promise<void> {
    if (this.tokens.has(userId)) return
    const token = await this.secureStore.get(keyOf(userId))
    if (token) this.tokens.set(userId, token)
  }

  async save(userId: number, token: string): Promise<void> {
    this.holders.write({ userIds: [...this.holdersBesides(userId), userId] })
    await this.secureStore.set(keyOf(userId), token)
    this.tokens.set(userId, token)
  }

  async remove(userId: number): Promise<void> {
    this.tokens.delete(userId)
    await this.secureStore.remove(keyOf(userId))
    this.holders.write({ userIds: this.holdersBesides(userId) })
  }

  /** Removes the tokens of all other users. Only a sign-in makes another user current, and it brings a new token. */
  async keepOnly(userId: number): Promise<void> {
    for (const other of new Set([...this.tokens.keys(), ...this.holders.read().userIds])) {
      if (other !== userId) await this.remove(other)
    }
  }

  private holdersBesides(userId: number): number[] {
    return this.holders.read().userIds.filter((holder) => holder !== userId)
  }
}
