export interface NumberFormat {
  unit?: string
  /** The greatest whole part that may be typed. */
  maxValue?: number
  /** A power of ten: 100 allows two decimals, 1 none. */
  floatBase?: number
}

export interface EntryRules extends NumberFormat {
  /** An empty entry is allowed, and answers null. */
  canEmpty?: boolean
}

export interface NumberEntry {
  /** Perhaps a sign, then digits with at most one point. */
  numbers: string
  /** Until a key has changed the entry, typing replaces the number that it was opened with. */
  changed: boolean
  error?: 'dlg.exceedMaxValue' | 'dlg.pleaseInputNumber'
}

type Digit = '0' | '1' | '2' | '3' | '4' | '5' | '6' | '7' | '8' | '9'
export type PadKey = Digit | '.' | 'AC' | 'backspace' | '+/-'

const MAX_VALUE = 99_999_999
const FLOAT_BASE = 10_000
const MAX_LENGTH = 9

export const allowsDecimals = ({ floatBase = FLOAT_BASE }: NumberFormat): boolean => floatBase >= 10

export const isEmpty = ({ numbers }: NumberEntry): boolean => !numbers.trim()

const typed = (numbers: string): NumberEntry => ({ numbers, changed: true })

export function pressKey(entry: NumberEntry, key: PadKey, rules: EntryRules): NumberEntry {
  const start = entry.changed ? entry.numbers : ''
  switch (key) {
    case '.':
      return start.includes('.') ? entry : typed(`${start || '0'}.`)
    case 'AC':
      return typed('0')
    case 'backspace':
      return typed(withoutLast(start) || (rules.canEmpty ? '' : '0'))
    case '+/-':
      return isEmpty(entry) || entry.numbers === '0' ? entry : typed(withOtherSign(entry.numbers))
    default:
      return appendDigit(entry, start, key, rules)
  }
}

function withoutLast(text: string): string {
  const rest = text.slice(0, -1)
  return /^[+-]0?$/.test(rest) ? rest.slice(1) : rest
}

function withOtherSign(text: string): string {
  return (text.startsWith('-') ? '+' : '-') + text.replace(/^[+-]/, '')
}

function appendDigit(entry: NumberEntry, start: string, digit: Digit, rules: EntryRules): NumberEntry {
  const { maxValue = MAX_VALUE, floatBase = FLOAT_BASE } = rules
  const decimals = start.split('.')[1]
  const room = decimals === undefined ? MAX_LENGTH : Math.min(MAX_LENGTH, Math.log10(floatBase))
  if ((decimals ?? start).length >= room) return entry

  const numbers = start.replace(/^([+-]?)0$/, '$1') + digit
  return Number.parseInt(numbers, 10) > maxValue ? { ...entry, error: 'dlg.exceedMaxValue' } : typed(numbers)
}

export function getNumber(entry: NumberEntry, { canEmpty, floatBase = FLOAT_BASE }: EntryRules): number | null {
  if (canEmpty && isEmpty(entry)) return null
  // `|| 0` turns NaN and -0 into 0.
  return Math.round(Number.parseFloat(entry.numbers) * floatBase) / floatBase || 0
}
