import type { RunningFieldInfo } from '@/framework/modules/fields'
import type { StoreApp } from '@/links'

export type MoveStep = 'offer' | 'signIn' | 'syncing' | 'synced' | 'failed'

export interface NewAppMove {
  app: StoreApp
  step: MoveStep
  /** A closed wizard keeps its step, which it shows while it fades. */
  isOpen: boolean
}

declare module '@/framework/catalogue' {
  interface RunningValues {
    /** Not the dialog's own state: her sign-in can bring settings that build the tabs anew, and the dialog with them. */
    newAppMove: NewAppMove | null
  }
}

export const updateRunningFields: RunningFieldInfo[] = [{ key: 'newAppMove', initValue: null }]
