/*
 * Plain arithmetic on numbers, without state.
 */
import { sum } from '@/engine/cycle/numbers'

/** 0 for no values. */
export function mean(values: readonly number[]): number {
  return values.length ? sum(values) / values.length : 0
}

export function roundTo(value: number, decimals: number): number {
  // 6.25 with 1 decimal: 62.5 rounds to 63, giving 6.3.
  return Math.round(value * 10 ** decimals) / 10 ** decimals
}
