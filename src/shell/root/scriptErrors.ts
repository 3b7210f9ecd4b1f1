import { log } from '@/framework/util/log'
import { catchScriptErrors } from '@/platform/script-errors'

import { application } from '../application'

export function reportScriptError(error: unknown, isFatal: boolean): void {
  // The server knows the flag as "isFetal".
  const args = { isFetal: isFatal, exception: String(error), stack: error instanceof Error ? error.stack : undefined }
  log.guard('reporting a script error', () => application.services.ServerService.saveUserAction('TrapException', args))
  log.error('uncaught error', error)
}

/** From here on an uncaught error is reported and the application carries on; a released build writes no log. */
export function installScriptErrorHandler(): void {
  catchScriptErrors(reportScriptError)
  if (__DEV__) return
  for (const level of ['debug', 'info', 'log', 'warn', 'error'] as const) console[level] = () => {}
}
