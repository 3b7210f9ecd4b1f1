import type { Ref } from 'react'

export interface WebViewHandle {
  goBack(): void
}

/** A view of the HTML pages that ship with the application. It fills its parent. */
export interface WebViewProps {
  ref?: Ref<WebViewHandle>
  /** The name of a file in `public/privacy/`. */
  file: string
  /** The name for screen readers. */
  title: string
  /** Called when she follows a link, and when she comes back from one. */
  onNavigate: (canGoBack: boolean) => void
}
