/*
 * Lists the pages of each record mode in order, and works out from the lists which page comes
 * before or after hers and how far she is. Entries are found by identity, so callers must hand
 * back the same objects and not copies. The login page drops out for someone signed in, which is
 * why the functions below take `isLogin`. Changing the mode on the first page swaps the list under
 * her.
 */
import type { ComponentType } from 'react'

import type { InitSetting } from '@/domain/members/InitSetting'
import { RecordMode } from '@/domain/members/RecordMode'
import type { TextKey } from '@/texts/AppI18n'

import type { StepProps } from './BaseStep'
import { SelectDuration, SelectLastStart, SelectMinor, SelectPeriod } from './cycleSteps'
import { LoginStep } from './LoginStep'
import { RecoverStep } from './restore/RecoverStep'
import { SearchInviteCode } from './SearchInviteCode'
import { SelectEvents } from './SelectEvents'
import { SelectMode } from './SelectMode'

export interface StepEntry {
  Page: ComponentType<StepProps>
  title: TextKey
  subTitle: TextKey
  canSkip: boolean
  canPrev: boolean
}

type StepGroup = readonly StepEntry[]

/**
 * The same object opens each group, so she keeps her place when the mode changes while she is on
 * this page.
 */
export const modeStep: StepEntry = {
  Page: SelectMode,
  title: 'setup.selectRecordMode',
  subTitle: 'setup.selectRecordModeSubtitle',
  canSkip: false,
  canPrev: false,
}

function question(Page: StepEntry['Page'], title: TextKey, subTitle: TextKey): StepEntry {
  return { Page, title, subTitle, canSkip: true, canPrev: true }
}

/**
 * Like `question`, but without a way to skip it.
 */
const required = (...page: Parameters<typeof question>): StepEntry => ({ ...question(...page), canSkip: false })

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
  [RecordMode.Friend]: [
    modeStep,
    required(SearchInviteCode, 'setup.inputInviteCode', 'setup.inputInviteCodeSubtitle'),
    required(LoginStep, 'setup.acceptInviteNeedLogin', 'setup.acceptInviteNeedLoginSubtitle'),
  ],
  [RecordMode.Recovery]: [
    modeStep,
    required(LoginStep, 'setup.recoverNeedLogin', 'setup.recoverNeedLoginSubtitle'),
    { ...required(RecoverStep, 'setup.recoverData', 'setup.recoverDataSubtitle'), canPrev: false },
  ],
  [RecordMode.Health]: [modeStep, question(SelectEvents, 'setup.selectContent', 'setup.selectContentSubtitle')],
}

interface StepInfo extends StepEntry {
  /**
   * Counted from 0 in the first setup, where the mode page is 0, and from 1 for a new member.
   */
  step: number
  totalSteps: number
  nextTitle?: TextKey
}

/** Her page, and whether she was signed in when she came to it. So the login page stays while she signs in on it. */
export interface Place {
  entry: StepEntry
  isLogin: boolean
}

type Variant = Pick<InitSetting, 'mode' | 'isAddMember'>

export function getSteps({ mode }: Variant, isLogin: boolean): StepGroup {
  // A mode without a group gets the period pages. Filtering makes a new list but keeps the entry
  // objects, so lookups by identity still work.
  return (stepGroups[mode] ?? periodSteps).filter(({ Page }) => !isLogin || Page !== LoginStep)
}

/** The pages on either side of hers that she still has to see. */
export function getNeighbours(setting: Variant, entry: StepEntry, isLogin: boolean) {
  // Positions come from the full list, because the login page is missing from `steps` once she has
  // signed in on it. In recovery she then stands at 1 of the full list, and the neighbours are the
  // mode page at 0 and the restore page at 2.
  const all = getSteps(setting, false)
  const side = (other: StepEntry) => all.indexOf(other) - all.indexOf(entry)
  const steps = getSteps(setting, isLogin)
  return { previous: steps.findLast((other) => side(other) < 0), next: steps.find((other) => side(other) > 0) }
}

/** For a new member the nickname page counts as the first. */
export function getStepInfo(setting: Variant, { entry, isLogin }: Place): StepInfo {
  // With the sign-in state of her arrival the entry is still in the list; with the current one a
  // login page would get position -1.
  const steps = getSteps(setting, isLogin)
  const position = steps.indexOf(entry)
  if (!setting.isAddMember) return { ...entry, step: position, totalSteps: steps.length }

  // On the last page Next reads as done and skipping is off. With the health mode's two pages, the
  // last is step 2 of 3. `canPrev` comes after the entry, so even the mode page can go back.
  const ending = entry === steps.at(-1) && ({ canSkip: false, nextTitle: 'common.done' } as const)
  return { ...entry, ...ending, canPrev: true, step: position + 1, totalSteps: steps.length + 1 }
}
