import type { PregnancyStartInfo } from '@/domain/cycle/phases'
import type { NetworkInfo, PhaseCommandResult, PhaseRecord } from '@/domain/records'

/** What the engine needs of the reminders, which stand above it. */
export interface NotifyPort {
  /** Rebuilds a member's reminders from her periods, phases and reminder setting. */
  resetMemberNotify(memberKey: string): Promise<unknown>
  resetAllNotifies(): Promise<unknown>
  /** Puts the reminder setting of a member who is gone back to the default, which is off. */
  restoreDefaultMemberNotify(memberKey: string): Promise<unknown>
}

/** What the members need of the periods, which are built on them. */
export interface PregnancyPort {
  startPregnancy(
    day: number,
    memberKey: string,
    details: Omit<PregnancyStartInfo, 'startDate'>,
  ): Promise<PhaseCommandResult>
  rollbackPhaseStart(phase: PhaseRecord): Promise<unknown>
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
