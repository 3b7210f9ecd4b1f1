import type { StatFilter } from '@/domain/StatFilter'
import { useRead, useService } from '@/framework/store/hooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { Utils } from '@/framework/util/Utils'

import type { EventStats } from './StatService'

export function useStatFilter(): StatFilter {
  return useRead((app) => app.StatService.getStatFilter())
}

export function useEventStats(): EventStats {
  return useRead((app) => app.StatService.getEventsStat())
}

type FilterChange = Partial<StatFilter> | ((current: StatFilter) => Partial<StatFilter>)

/** A change given as a function sees the changes before it, so that quick steps add up. */
export function useChangeFilter(): (change: FilterChange) => void {
  const stats = useService('StatService')
  const showFailure = useFailureNotice()
  return (change) => {
    const getChanged = () => {
      const current = stats.getStatFilter()
      return { ...current, ...(typeof change === 'function' ? change(current) : change) }
    }
    if (!Utils.deepEqual(getChanged(), stats.getStatFilter())) {
      stats.updateSetting('statFilter', getChanged).catch(showFailure)
    }
  }
}

/** On a phone as narrow as this, the controls stand closer together. */
export const useIsNarrow = (): boolean => useLayout().screenWidth < 375
