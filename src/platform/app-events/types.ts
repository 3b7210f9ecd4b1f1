/** How the phone tells the application that it is wanted. The `on…` operations answer how to stop listening. */
export interface AppEvents {
  onForeground(listener: () => void): () => void
  /** The link that started the application, if one did. */
  getInitialURL(): Promise<string | null>
  /** Links that arrive while it runs. */
  onURL(listener: (url: string) => void): () => void
}
