// Nothing that a caller sends is trusted: these read one parameter each, or refuse and say which one is wrong.
import { refuse } from './Refusal.ts'

export type Params = Partial<Record<string, string>>
export type JsonObject = Partial<Record<string, unknown>>

const MAX_TEXT_LENGTH = 256
/**
 * Far above any honest value. A value that is thousands of levels deep would overflow the stack when it is compared or
 * written.
 */
const MAX_DEPTH = 50

export function readText(params: Params, name: string, maxLength = MAX_TEXT_LENGTH): string {
  return checkText(params[name], name, maxLength)
}

/** For a text inside a JSON parameter. */
export function checkText(value: unknown, name: string, maxLength = MAX_TEXT_LENGTH): string {
  if (value === undefined || value === null || value === '') refuse(400, `missing ${name}`)
  if (typeof value !== 'string') refuse(400, `invalid ${name}`)
  return value.length > maxLength ? refuse(400, `oversized ${name}`) : value
}

export function readInteger(params: Params, name: string, min = 0): number {
  const text = readText(params, name)
  return /^-?\d{1,15}$/.test(text) && Number(text) >= min ? Number(text) : refuse(400, `invalid ${name}`)
}

export function readChoice<Choice extends string>(params: Params, name: string, choices: readonly Choice[]): Choice {
  const text = readText(params, name)
  return choices.find((choice) => choice === text) ?? refuse(400, `invalid ${name}`)
}

/** The object that a JSON text stands for. */
export function parseObject(text: unknown, name: string, maxLength: number): JsonObject {
  const value = parse(checkText(text, name, maxLength), name)
  return isObject(value) ? value : refuse(400, `invalid ${name}`)
}

/** A parameter that is the JSON text of a list of objects. */
export function readList(params: Params, name: string, maxItems: number): JsonObject[] {
  const list = parse(readText(params, name, Infinity), name)
  if (!Array.isArray(list) || !list.every(isObject)) refuse(400, `invalid ${name}`)
  return list.length > maxItems ? refuse(400, `oversized ${name}`) : list
}

export function isObject(value: unknown): value is JsonObject {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}

function parse(text: string, name: string): unknown {
  let value: unknown
  try {
    value = JSON.parse(text)
  } catch {
    refuse(400, `unparsable ${name}`)
  }
  return isTooDeep(value) ? refuse(400, `too deep ${name}`) : value
}

function isTooDeep(value: unknown): boolean {
  let level = [value]
  for (let depth = 0; depth <= MAX_DEPTH && level.length; depth++) {
    level = level.flatMap((each) => (typeof each === 'object' && each !== null ? Object.values(each) : []))
  }
  return level.length > 0
}
