/** Checks for values that come from a file or a server, where a type promises nothing. */

/**
 * Passes whatever the type `T` allows, and perhaps more. So a shape belongs to its type: where a `Shape<UserInfo>` is
 * asked for, a misspelt field, the wrong kind of value or the lack of a field that is always there does not compile.
 * A shape that stands by itself names its type: `withFields<Answer>({ … })`.
 */
export interface Shape<in T = never> {
  (value: unknown): boolean
  /** Never set. The compiler compares shapes by it. */
  readonly passes?: (value: T) => void
}

type Guard<T, Of = T> = ((value: unknown) => value is T) & Pick<Shape<Of>, 'passes'>

export const isNumber: Guard<number> = (value): value is number => Number.isFinite(value)
export const isText: Guard<string> = (value): value is string => typeof value === 'string'
export const isFlag: Guard<boolean> = (value): value is boolean => typeof value === 'boolean'
export const isList: Guard<readonly unknown[]> = (value): value is readonly unknown[] => Array.isArray(value)

export const isObject: Guard<Record<string, unknown>, object> = (value): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** An empty object if the value is not an object. */
export function toObject(value: unknown): Record<string, unknown> {
  return isObject(value) ? value : {}
}

/** "YYYY-MM-DD", from 1900 to 2099: a screen would draw every day of a cycle that lasts for centuries. */
export const isDate: Guard<string> = (value): value is string =>
  isText(value) && /^(19|20)\d\d-(0[1-9]|1[0-2])-(0[1-9]|[12]\d|3[01])$/.test(value)

export function between(least: number, most: number): Shape<number> {
  return (value) => isNumber(value) && value >= least && value <= most
}

/** One of a list's entries, or of the values of a table of constants. */
export function oneOf<T>(choices: readonly T[] | Readonly<Record<string, T>>): Shape<T> {
  const values: unknown[] = Object.values(choices)
  return (value) => values.includes(value)
}

export function either<A, B>(one: Shape<A>, other: Shape<B>): Shape<A | B> {
  return (value) => one(value) || other(value)
}

/** May also be null or absent. */
export function optional<T>(shape: Shape<T>): Shape<T | null | undefined> {
  return (value) => value === null || value === undefined || shape(value)
}

export function listOf<T>(shape: Shape<T>): Shape<readonly T[]> {
  return (value) => Array.isArray(value) && value.every((entry) => shape(entry))
}

export function mapOf<T>(shape: Shape<T>): Shape<Readonly<Record<string, T>>> {
  return (value) => isObject(value) && Object.values(value).every((entry) => shape(entry))
}

/** The optional fields of the type may be left out. */
export type Fields<T> = { readonly [K in keyof T]: Shape<T[K]> }

/** An object with these fields. It may have others, as one written by a later version does. */
export function withFields<T = never>(fields: NoInfer<Fields<T>>): Shape<T> {
  return passesAll(Object.entries<Shape>(fields))
}

/** An object in which each of these fields may also be null or absent. */
export function withOptional<T = never>(fields: {
  readonly [K in keyof NoInfer<T>]?: Shape<NonNullable<T[K]>>
}): Shape<T> {
  return passesAll(Object.entries<Shape | undefined>(fields).map(([name, shape]) => [name, shape && optional(shape)]))
}

function passesAll(checks: readonly (readonly [string, Shape | undefined])[]): (value: unknown) => boolean {
  return (value) => isObject(value) && checks.every(([name, shape]) => shape?.(value[name]) ?? true)
}
