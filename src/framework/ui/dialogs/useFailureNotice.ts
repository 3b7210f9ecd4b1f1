import { log } from '../../util/log'
import { Refusal } from '../../util/Refusal'
import { useNotice } from './useNotice'

/**
 * Tells her that something failed, by default a save: `service.save(…).catch(showFailure)`. The screen mounts nothing
 * for it, and the notice appears even when the screen has been left in the meantime. Failures that come in a burst share
 * one notice.
 */
export function useFailureNotice(): (error?: unknown, message?: string) => void {
  const tell = useNotice()
  return (error, message) => {
    const isRefusal = error instanceof Refusal
    if (error !== undefined && !isRefusal) log.error('A command failed', error)
    tell('failure-notice', { message: isRefusal ? error.message : message })
  }
}
