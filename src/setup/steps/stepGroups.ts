import type { ComponentType } from 'react'

import type { InitSetting } from '@/domain/members/InitSetting'
import { RecordMode } from '@/domain/members/RecordMode'
import type { TextKey } from '@/texts/AppI18n'

import type { StepProps } from './BaseStep'
import { SelectDuration, SelectLastStart, SelectMinor, SelectPeriod } from './cycleSteps'
import { SelectEvents } from './SelectEvents'
import { SelectMode } from './SelectMode'

interface StepEntry {
  Page: ComponentType<StepProps>
  title: TextKey
  subTitle: TextKey
  canSkip: boolean
  canPrev: boolean
}

type StepGroup = readonly [first: StepEntry, ...rest: StepEntry[]]

const modeStep: StepEntry = {
  Page: SelectMode,
  title: 'setup.selectRecordMode',
  subTitle: 'setup.selectRecordModeSubtitle',
  canSkip: false,
  canPrev: false,
}

function question(Page: StepEntry['Page'], title: TextKey, subTitle: TextKey): StepEntry {
  return { Page, title, subTitle, canSkip: true, canPrev: true }
}

const periodSteps: StepGroup = [
  modeStep,
  question(SelectPeriod, 'setup.selectPeriodDays', 'setup.selectPeriodDaysSubtitle'),
  question(SelectDuration, 'setup.selectDuration', 'setup.selectDurationSubtitle'),
  question(SelectLastStart, 'setup.selectLastPeriod', 'setup.selectLastPeriodSubtitle'),
  question(SelectMinor, 'setup.selectAgeGroup', 'setup.selectAgeGroupSubtitle'),
]

/** A mode that is offered has its pages here and its card in `SelectMode`. */
const stepGroups: Partial<Record<RecordMode, StepGroup>> = {
  [RecordMode.Period]: periodSteps,
  [RecordMode.Health]: [modeStep, question(SelectEvents, 'setup.selectContent', 'setup.selectContentSubtitle')],
}

interface StepInfo extends StepEntry {
  step: number
  totalSteps: number
  isLast: boolean
  nextTitle?: TextKey
}

/** The page at a position in the group of her mode. For a new member the nickname page counts as the first. */
export function getStepInfo(setting: Pick<InitSetting, 'mode' | 'isAddMember'>, position: number): StepInfo {
  const steps = stepGroups[setting.mode] ?? periodSteps
  const entry = steps[position] ?? steps[0]
  const isLast = position >= steps.length - 1
  if (!setting.isAddMember) return { ...entry, isLast, step: position, totalSteps: steps.length }

  const ending = isLast && ({ canSkip: false, nextTitle: 'common.done' } as const)
  return { ...entry, ...ending, isLast, canPrev: true, step: position + 1, totalSteps: steps.length + 1 }
}
