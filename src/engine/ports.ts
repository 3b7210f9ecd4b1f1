/** What the engine needs of the reminders, which stand above it. */
export interface NotifyPort {
  /** Rebuilds a member's reminders from her periods, phases and reminder setting. */
  resetMemberNotify(memberKey: string): Promise<unknown>
  resetAllNotifies(): Promise<unknown>
  /** Puts the reminder setting of a member who is gone back to the default, which is off. */
  restoreDefaultMemberNotify(memberKey: string): Promise<unknown>
}

declare module '@/framework/catalogue' {
  interface ServicePorts {
    NotifyService: NotifyPort
  }
}
