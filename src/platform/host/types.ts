import type { ComponentType } from 'react'

/** The window that the application is shown in. */
export interface Host {
  /** Keeps the splash up, calls `loadRoot` and shows its view. A wide browser window shows a phone frame instead. */
  start(appName: string, loadRoot: () => ComponentType): void
  hideSplash(): void
  /** Starts the script anew, as if she had ended the application and opened it again. */
  restart(): void
  /** Dark symbols on the system bars, over the application's own white. Each window needs it, once it is in front. */
  styleSystemBars(): void
  /** Tells the window which language its texts are in, for screen readers and for the shapes of Chinese characters. */
  setLanguage(language: string): void
}
