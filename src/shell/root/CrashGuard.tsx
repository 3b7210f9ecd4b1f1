import { Component, type ReactNode } from 'react'

import { host } from '@/platform/host'

import { reportScriptError } from './scriptErrors'
import { OpenFailed } from './StartNotice'

/** An error while rendering removes every screen. This reports it and offers to render them again. */
export class CrashGuard extends Component<{ children: ReactNode }, { hasCrashed: boolean }> {
  override state = { hasCrashed: false }

  static getDerivedStateFromError() {
    return { hasCrashed: true }
  }

  override componentDidCatch(error: unknown): void {
    reportScriptError(error, true)
    host.hideSplash()
  }

  override render() {
    if (!this.state.hasCrashed) return this.props.children
    return <OpenFailed onRetry={() => this.setState({ hasCrashed: false })} />
  }
}
