/*
 * Asks for the record mode with cards inside the common step frame. A tap writes the mode into the
 * answers at once and leaves the other answers as they were. The mode then decides which pages of
 * `stepGroups` follow.
 */
import { RecordMode } from '@/domain/members/RecordMode'

import { BaseStep, type StepProps } from './BaseStep'
import { type Choice, ChoiceCards } from './ChoiceCards'

const MODES: readonly Choice<RecordMode>[] = [
  {
    value: RecordMode.Period,
    name: 'setup.modePeriodRecommended',
    desc: 'setup.modePeriodRecommendedDesc',
    icon: 'feeling-sunny',
  },
  { value: RecordMode.Friend, name: 'setup.modeFriend', desc: 'setup.modeFriendDesc', icon: 'member' },
  { value: RecordMode.Health, name: 'setup.modeHealth', desc: 'setup.modeHealthDesc', icon: 'note' },
  { value: RecordMode.Recovery, name: 'setup.modeRecovery', desc: 'setup.modeRecoveryDesc', icon: 'backup-cloud' },
]
/**
 * Filtering keeps the order of `MODES`. A mode added there stays hidden for an added member until
 * it is named here too.
 */
const MEMBER_MODES = MODES.filter(({ value }) => value === RecordMode.Period || value === RecordMode.Health)

export function SelectMode(props: StepProps) {
  const { title, setting, onUpdateSetting } = props
  return (
    <BaseStep {...props}>
      <ChoiceCards
        label={title}
        choices={setting.isAddMember ? MEMBER_MODES : MODES}
        value={setting.mode}
        onChange={(mode) => onUpdateSetting({ ...setting, mode })}
      />
    </BaseStep>
  )
}
