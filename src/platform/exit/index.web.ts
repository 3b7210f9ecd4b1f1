import type { ExitApp } from './types'

/** A page cannot close itself, so it starts again. */
export const exitApp: ExitApp = () => location.reload()
