import type { Endpoints } from '../api.ts'
import { readText } from '../params.ts'

export interface UserAction {
  action: string
  /** The details, usually JSON text. */
  args: string | undefined
}

/** Reports are heard and not kept: a debug upload holds her records. They need no account. */
export function userActionEndpoints(onUserAction: (action: UserAction) => void): Endpoints {
  return {
    saveUserAction: {
      signed: false,
      answer(params) {
        onUserAction({ action: readText(params, 'action'), args: params.args })
        return {}
      },
    },
  }
}
