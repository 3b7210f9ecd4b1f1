import type { PeriodRecord } from '@/domain/records'

import { CycleRecords } from '../CycleRecords'
import { spanOf } from '../days'
import { buildPeriod } from '../periods/periods'
import type { PeriodService } from '../PeriodService'

/** A period that is not saved yet, for a test that stores it without the engine's checks. */
export function newPeriod(cycle: PeriodService, begin: number, end: number, member?: string): PeriodRecord {
  return buildPeriod(new CycleRecords(cycle).getHistory(member), spanOf(begin, end))
}
