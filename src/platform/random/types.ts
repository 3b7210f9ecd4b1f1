/**
 * Returns `count` random bytes directly, without a promise to wait for.
 */
export type GetRandomBytes = (count: number) => Uint8Array
