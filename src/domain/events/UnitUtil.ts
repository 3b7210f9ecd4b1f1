export const WeightUnit = { kg: 'kg', jin: 'jin', liang: 'liang', lb: 'lb', oz: 'oz', g: 'g', mg: 'mg' } as const
export type WeightUnit = (typeof WeightUnit)[keyof typeof WeightUnit]

/** Kilograms per unit, for the units she can choose. */
const WeightFactor: Partial<Record<string, number>> = { kg: 1, lb: 0.453592, jin: 0.5 }

/** Does not round. A unit without a factor counts as kilograms. */
export function transWeight(value: number, from: string = WeightUnit.kg, to: string = WeightUnit.kg): number {
  return from === to ? value : (value * (WeightFactor[from] ?? 1)) / (WeightFactor[to] ?? 1)
}
