export type ScriptErrorHandler = (error: unknown, isFatal: boolean) => void

/** Calls `handler` for every error that nothing has caught. The script then goes on. */
export type CatchScriptErrors = (handler: ScriptErrorHandler) => void
