export interface SystemSettings {
  /** Opens the application's own page, where a refused permission can still be granted. */
  openAppPage(): Promise<void>
}
