import { useEffect } from 'react'

import { GlobalLoadingType } from '@/framework/constants'
import { useRunning, useService } from '@/framework/store/hooks'
import { LoadingSpinner } from '@/framework/ui/spinner/LoadingSpinner'

/** The spinner of the running value "globalLoading". It ends by itself, in case whoever started it never does. */
export function GlobalLoading() {
  const loading = useRunning('globalLoading')
  const { locked, pending } = useRunning('lockState')
  const settings = useService('SettingService')

  useEffect(() => {
    if (!loading || loading === GlobalLoadingType.WaitForever) return undefined
    const timer = setTimeout(() => settings.updateGlobalLoading(false), getLongestWait(loading))
    return () => clearTimeout(timer)
  }, [loading, settings])

  return <LoadingSpinner visible={Boolean(loading) && (!locked || pending)} />
}

function getLongestWait(loading: GlobalLoadingType): number {
  return loading === GlobalLoadingType.WaitLong ? 30_000 : 5000
}
