import { Utils } from '@/framework/util/Utils'

import type { Day } from '../days'
import { modelCycleLength, type AIPrediction } from './cycleLengthModel'
import { StartFilter, type AIForecast, type ForecastInput } from './StartFilter'

const MAX_MEMBERS = 8

/**
 * Remembers forecasts of the method "ai": the calendar, the circle and the reminders ask for the same ones again and
 * again. The whole input is the key, so a remembered answer is always the same as a fresh one.
 */
export class ForecastCache {
  private lastModel?: { key: string; model: AIPrediction }
  private readonly filters = new Map<string, StartFilter>()

  getModel(samples: readonly number[], prior: number, cap: number): AIPrediction {
    const key = `${prior}/${cap}/${samples.join()}`
    if (this.lastModel?.key !== key) this.lastModel = { key, model: modelCycleLength(samples, prior, cap) }
    return this.lastModel.model
  }

  getForecast(memberKey: string, input: ForecastInput, today: Day): AIForecast {
    let filter = this.filters.get(memberKey)
    if (!filter?.canForecastOn(today) || !Utils.deepEqual(filter.input, input)) {
      const [oldest] = this.filters.keys()
      if (oldest !== undefined && this.filters.size >= MAX_MEMBERS) this.filters.delete(oldest)
      this.filters.set(memberKey, (filter = new StartFilter(input)))
    }
    return filter.forecastOn(today)
  }

  clear(): void {
    this.lastModel = undefined
    this.filters.clear()
  }
}
