import { Component, type ReactNode } from 'react'

import { host } from '@/platform/host'

import { reportScriptError } from './scriptErrors'
import { OpenFailed } from './StartNotice'

/** An error while drawing takes every screen down; this reports it and offers to draw them afresh. */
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
