import type { PregnancyStartInfo } from '@/domain/cycle/phases'
import type { NetworkInfo, PhaseCommandResult } from '@/domain/records'
import type { Change } from '@/framework/modules/Change'

/** What the engine needs of the reminders, which stand above it. */
export interface NotifyPort {
  /** Puts the reminder setting of a member who is gone back to the default, which is off. */
  restoreDefaultMemberNotify(memberKey: string): Promise<unknown>
}

/** What the members need of the periods, which are built on them. */
export interface PregnancyPort {
  putPregnancyStart(change: Change, memberKey: string, start: PregnancyStartInfo): PhaseCommandResult
}

declare module '@/framework/catalogue' {
  interface LoginPort {
    getNetworkInfo(): NetworkInfo | undefined
  }

  interface ServicePorts {
    NotifyService: NotifyPort
    PeriodService: PregnancyPort
  }
}
