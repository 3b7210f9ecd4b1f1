/*
 * Answers saveUserAction without a signature: a missing or empty action is refused with 400,
 * otherwise action and args go to the callback unchanged.
 */
import { type Endpoints, Refusal } from './api.ts'

export interface UserAction {
  action: string
  /** The details, usually JSON text. */
  args: string | undefined
}

export function createEndpoints(onUserAction: (action: UserAction) => void): Endpoints {
  return {
    saveUserAction: {
      signed: false,
      answer({ action, args }) {
        if (!action) throw new Refusal(400, 'missing action')
        onUserAction({ action, args })
        return {}
      },
    },
  }
}
