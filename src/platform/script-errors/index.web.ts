/*
 * Listens on the window, and reports uncaught errors as fatal and unhandled rejections as not
 * fatal.
 */
import type { CatchScriptErrors } from './types'

export const catchScriptErrors: CatchScriptErrors = (handler) => {
  window.addEventListener('error', (event) => handler(event.error ?? event.message, true))
  window.addEventListener('unhandledrejection', (event) => handler(event.reason, false))
}
