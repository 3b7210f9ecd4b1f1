export interface NumberLimits {
  minValue: number
  maxValue: number
}

export interface DigitWheel {
  /** 1 for the ones, 10 for the tens. */
  place: number
  digit: number
  lowest: number
  highest: number
}

const digitAt = (number: number, place: number) => Math.floor(number / place) % 10

/**
 * One wheel for each digit of the maximum, highest first. A limit narrows a wheel only while the wheels before it show
 * the same digits as the limit.
 */
export function getDigitWheels(value: number, { minValue, maxValue }: NumberLimits): DigitWheel[] {
  const { length } = String(maxValue)
  return Array.from({ length }, (_, index) => {
    const place = 10 ** (length - 1 - index)
    const leadsLike = (limit: number) => Math.floor(value / (10 * place)) === Math.floor(limit / (10 * place))
    return {
      place,
      digit: digitAt(value, place),
      lowest: leadsLike(minValue) ? digitAt(minValue, place) : 0,
      highest: leadsLike(maxValue) ? digitAt(maxValue, place) : 9,
    }
  })
}

/** The number after one wheel was turned; the nearest limit when the lower digits carry it beyond. */
export function changeDigit(value: number, place: number, digit: number, { minValue, maxValue }: NumberLimits): number {
  const candidate = value + (digit - digitAt(value, place)) * place
  return Math.max(minValue, Math.min(maxValue, candidate))
}
