export type ScriptErrorHandler = (error: unknown, isFatal: boolean) => void

/** Makes `handler` hear of every error that nothing caught; the script carries on afterwards. */
export type CatchScriptErrors = (handler: ScriptErrorHandler) => void
