/**
 * Builds the rows a wheel offers, each a label with its value.
 */
export interface PickerOption<Value> {
  readonly label: string
  readonly value: Value
}

/**
 * Includes both ends: range(3, 5) gives 3, 4, 5.
 */
export const range = (first: number, last: number): number[] =>
  Array.from({ length: last - first + 1 }, (_, index) => first + index)

export const numberOptions = (values: readonly number[], paddingZero = false): PickerOption<number>[] =>
  values.map((value) => ({ value, label: String(value).padStart(paddingZero ? 2 : 1, '0') }))
