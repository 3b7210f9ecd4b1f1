/** Checks for values that come from a file or a server, where a type promises nothing. */

export type Shape = (value: unknown) => boolean

export const isNumber = (value: unknown): value is number => Number.isFinite(value)
export const isText = (value: unknown): value is string => typeof value === 'string'
export const isFlag = (value: unknown): value is boolean => typeof value === 'boolean'

export function isObject(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}

/** An empty object for whatever is none. */
export function toObject(value: unknown): Record<string, unknown> {
  return isObject(value) ? value : {}
}

/** "YYYY-MM-DD" */
export function isDate(value: unknown): value is string {
  return isText(value) && /^[12]\d{3}-(0[1-9]|1[0-2])-(0[1-9]|[12]\d|3[01])$/.test(value)
}

export function between(least: number, most: number): Shape {
  return (value) => isNumber(value) && value >= least && value <= most
}

/** One of a list's entries, or of the values of a table of constants. */
export function oneOf(choices: object): Shape {
  const values: unknown[] = Object.values(choices)
  return (value) => values.includes(value)
}

export function either(...shapes: Shape[]): Shape {
  return (value) => shapes.some((shape) => shape(value))
}

/** May also be null or absent. */
export function optional(shape: Shape): Shape {
  return (value) => value === null || value === undefined || shape(value)
}

export function listOf(shape: Shape): Shape {
  return (value) => Array.isArray(value) && value.every((entry) => shape(entry))
}

export function mapOf(shape: Shape): Shape {
  return (value) => isObject(value) && Object.values(value).every((entry) => shape(entry))
}

/** An object with these fields. It may have others, as one written by a later version does. */
export function withFields(fields: Record<string, Shape>): Shape {
  const checks = Object.entries(fields)
  return (value) => isObject(value) && checks.every(([name, shape]) => shape(value[name]))
}

/** An object in which each of these fields may also be null or absent. */
export function withOptional(fields: Record<string, Shape>): Shape {
  return withFields(Object.fromEntries(Object.entries(fields).map(([name, shape]) => [name, optional(shape)])))
}
