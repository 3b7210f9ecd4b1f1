/*
 * Puts `handler` in place of React Native's global error handler, which is still called in
 * development.
 */
import type { CatchScriptErrors, ScriptErrorHandler } from './types'

declare const ErrorUtils: {
  getGlobalHandler(): ScriptErrorHandler
  setGlobalHandler(handler: ScriptErrorHandler): void
}

export const catchScriptErrors: CatchScriptErrors = (handler) => {
  // Must be fetched before the replacement; afterwards it would be the new handler, calling
  // itself.
  const showErrorOverlay = ErrorUtils.getGlobalHandler()
  ErrorUtils.setGlobalHandler((error, isFatal) => {
    handler(error, isFatal)
    if (__DEV__) showErrorOverlay(error, isFatal)
  })
}
