/** Ends the application, for a choice that is read only at its start. Android only: iOS lets no application do so. */
export type ExitApp = () => void
