/** The bounds are whole multiples of the step, and `maxValue` is always above `minValue`. */
export interface ValueAxis {
  minValue: number
  maxValue: number
  stepValue: number
}

export interface AxisOptions {
  /** The range that shows while the values suggest none. */
  dftMinValue?: number
  dftMaxValue?: number
  /** The limits of what can be entered. */
  minValue?: number
  maxValue?: number
  /** False keeps the default range whatever the values. */
  needExpandBoundary?: boolean
  /** For bars, whose length must be true. */
  fromZero?: boolean
  /**
   * For the Home charts, whose cursor and bubble need space: a narrow range is widened although limits are given, and
   * equal values do not lie on the top edge.
   */
  roomy?: boolean
  stepValues?: readonly number[]
  leastStep?: number
  stepCount?: number
}

interface Range {
  low: number
  high: number
}

const DEFAULT_STEPS = [0.1, 0.5, 1, 5, 10, 20, 50, 100, 200, 500, 1000]
const DEFAULT_STEP_COUNT = 5
/** More labels than this would run into each other. */
const MOST_STEPS = 15
/** Beyond this, whole numbers stop being exact. */
const LARGEST_VALUE = 1e15

const toOneDecimal = (value: number) => Math.round(value * 10) / 10

/** The step that covers the range in the number of steps nearest to `count`; of two equally near, the earlier. */
export function getChartStepValue(
  range: number,
  count = DEFAULT_STEP_COUNT,
  steps: readonly number[] = DEFAULT_STEPS,
): number {
  const distance = (step: number) => Math.abs(Math.ceil(range / step) - count)
  return steps.reduce((best, step) => (distance(step) < distance(best) ? step : best))
}

/** The axis for a set of values. What is not a number is passed over. */
export function getValueAxis(allValues: readonly number[], options: AxisOptions = {}): ValueAxis {
  const values = allValues.filter((value) => Math.abs(value) < LARGEST_VALUE)
  const count = options.stepCount || DEFAULT_STEP_COUNT

  let followsValues = values.length > 0 && options.needExpandBoundary !== false
  let range = followsValues ? getRangeOf(values) : getDefaultRange(options)
  if (options.fromZero) range.low = 0
  if (range.low >= range.high) {
    range = getRangeAround(range.high, options)
    followsValues = false
  }

  const stepValue = chooseStep(range.high - range.low, count, options)
  const { low, high } = followsValues ? widen(range, stepValue, count, options) : range
  let bottom = Math.floor(low / stepValue)
  let top = Math.ceil(high / stepValue)
  if (followsValues) {
    if (low - bottom * stepValue < stepValue / 2 && bottom !== 0) bottom--
    if (top * stepValue - high < stepValue / 2) top++
  }
  return { minValue: toOneDecimal(bottom * stepValue), maxValue: toOneDecimal(top * stepValue), stepValue }
}

/** The values that get a label, ascending. */
export function getAxisTicks({ minValue, maxValue, stepValue }: ValueAxis): number[] {
  const steps = Math.round((maxValue - minValue) / stepValue)
  return Array.from({ length: steps + 1 }, (_, index) => toOneDecimal(minValue + index * stepValue))
}

/** How far above the axis minimum a value lies in a plot of the given height. */
export function scaleHeight({ minValue, maxValue }: ValueAxis, plotHeight: number, value: number): number {
  return ((value - minValue) * plotHeight) / (maxValue - minValue)
}

function getRangeOf(values: readonly number[]): Range {
  return {
    low: Math.floor(values.reduce((a, b) => Math.min(a, b))),
    high: Math.ceil(values.reduce((a, b) => Math.max(a, b))) || 100,
  }
}

function getDefaultRange({ dftMinValue, dftMaxValue, minValue, maxValue }: AxisOptions): Range {
  return { low: dftMinValue || minValue || 0, high: dftMaxValue || maxValue || 100 }
}

/** One value spans no range, so the nearest given bounds around it serve. */
function getRangeAround(value: number, { dftMinValue, dftMaxValue, minValue, maxValue, roomy }: AxisOptions): Range {
  const low = [dftMinValue, minValue].find((bound) => bound !== undefined && bound <= value) ?? 0
  const high = [dftMaxValue, maxValue].find((bound) => bound !== undefined && (roomy ? bound > value : bound >= value))
  return { low, high: Math.max(high ?? value, low + 1) }
}

/** A mistyped value can outgrow every given step; a power of ten keeps the labels few. */
function chooseStep(
  range: number,
  count: number,
  { stepValues = DEFAULT_STEPS, leastStep = 0 }: Pick<AxisOptions, 'stepValues' | 'leastStep'>,
): number {
  const steps = stepValues.filter((each) => each >= leastStep)
  const step = getChartStepValue(range, count, steps)
  if (range / step <= MOST_STEPS) return step
  const magnitude = 10 ** Math.floor(Math.log10(range / count))
  return getChartStepValue(range, count, [magnitude, 2 * magnitude, 5 * magnitude, 10 * magnitude])
}

function widen({ low, high }: Range, step: number, count: number, { minValue, maxValue, roomy }: AxisOptions): Range {
  const spareSteps = count - Math.ceil((high - low) / step)
  if (spareSteps < 2) return { low, high }
  const padding = Math.floor(spareSteps / 2) * step
  const lowest = Math.min(low, 0)
  const highest = Math.max(high, maxValue || Infinity)
  return {
    low: roomy || minValue === undefined ? Math.max(lowest, low - padding) : low,
    high: roomy || maxValue === undefined ? Math.min(highest, high + padding) : high,
  }
}
