import type { PhaseType } from '@/domain/cycle/phases'
import { getIcon } from '@/resources/pictures/IconRegistry'
import type { Picture } from '@/resources/pictures/Picture'
import type { TextKey } from '@/texts/AppI18n'

/** Anything that has a first and a last day. */
export type SpanKind = 'period' | PhaseType
export type Boundary = 'start' | 'end'

interface BoundaryLook {
  nameKey: TextKey
  undoKey: TextKey
  icon: Picture
  grayIcon: Picture
}

type PictureName = 'start' | 'stop' | 'pregnancy-start' | 'pregnancy-stop' | 'period-stop' | 'period-restart'

function look(picture: PictureName, nameKey: TextKey, undoKey: TextKey = 'home.cancelEndTimeTitle'): BoundaryLook {
  return { nameKey, undoKey, icon: getIcon(`${picture}-pink`), grayIcon: getIcon(`${picture}-gray`) }
}

export const boundaryLooks: Record<SpanKind, Record<Boundary, BoundaryLook> & { nameKey: TextKey }> = {
  period: {
    nameKey: 'home.menstrualRecord',
    start: look('start', 'home.periodStartName', 'home.cancelStartTimeTitle'),
    end: look('stop', 'home.periodEndName'),
  },
  pregnancy: {
    nameKey: 'home.pregnancyRecord',
    start: look('pregnancy-start', 'home.pregnancyStartName', 'home.cancelPregnancyStartTitle'),
    end: look('pregnancy-stop', 'home.pregnancyEndName'),
  },
  noPeriod: {
    nameKey: 'home.noPeriodModeTitle',
    start: look('period-stop', 'home.noPeriodStartName', 'home.cancelNoPeriodStartTitle'),
    end: look('period-restart', 'home.noPeriodEndName'),
  },
}
