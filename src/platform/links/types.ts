/** The ways into other applications. A phone answers only about the schemes and packages of `declared.json`. */
export interface Links {
  canOpen(url: string): Promise<boolean>
  /** Leaves the choice of the application to the system. Fails when none takes the link. */
  open(url: string): Promise<void>
  /** Android only. */
  isInstalled(packageName: string): Promise<boolean>
  /** Android only: hands the link to this application, or starts it without one. */
  openApp(packageName: string, url?: string): Promise<void>
}
