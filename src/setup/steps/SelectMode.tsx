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
  { value: RecordMode.Health, name: 'setup.modeHealth', desc: 'setup.modeHealthDesc', icon: 'note' },
]

export function SelectMode(props: StepProps) {
  const { title, setting, onUpdateSetting } = props
  return (
    <BaseStep {...props}>
      <ChoiceCards
        label={title}
        choices={MODES}
        value={setting.mode}
        onChange={(mode) => onUpdateSetting({ ...setting, mode })}
      />
    </BaseStep>
  )
}
