import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { MaxDuration, MaxPeriod, MinDuration } from '@/domain/cycle/limits'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { getBaseIcon, getCommIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { NumberPicker } from '../wheels/NumberPicker'
import { ScrollDatePicker } from '../wheels/ScrollDatePicker'
import { BaseStep, type StepProps } from './BaseStep'
import { type Choice, ChoiceCards } from './ChoiceCards'

/** Below `MinPeriod`, so that turning the tens wheel down to 1 leaves the ones as they are. */
const SHORTEST_CYCLE = 10

const AGE_GROUPS: readonly Choice<boolean>[] = [
  { value: false, name: 'stat.adult', icon: 'avatar' },
  { value: true, name: 'stat.minor', icon: 'child' },
]

export function SelectPeriod(props: StepProps) {
  return <DaysStep {...props} field="periodDays" minValue={SHORTEST_CYCLE} maxValue={MaxPeriod} />
}

export function SelectDuration(props: StepProps) {
  return <DaysStep {...props} field="durationDays" minValue={MinDuration} maxValue={MaxDuration} />
}

export function SelectLastStart(props: StepProps) {
  const { setting, onUpdateSetting } = props
  const answer = setting.lastStartTime
  const changing = (change: (held: typeof answer) => Partial<typeof answer>) => (answers: typeof setting) => ({
    ...answers,
    lastStartTime: { ...answers.lastStartTime, ...change(answers.lastStartTime) },
  })
  return (
    <BaseStep
      {...props}
      onNext={() => props.onNext(changing(() => ({ skip: false })))}
      onSkip={() => props.onSkip(changing(() => ({ skip: true })))}
    >
      <WheelAnswer unknown={answer.unknown} onUnknown={(unknown) => onUpdateSetting(changing(() => ({ unknown })))}>
        <ScrollDatePicker
          date={answer.value}
          onDateChange={(turn) =>
            onUpdateSetting(
              changing(({ value }) => ({ value: turn(value).getTime(), unknown: false, untouched: undefined })),
            )
          }
        />
      </WheelAnswer>
    </BaseStep>
  )
}

export function SelectMinor(props: StepProps) {
  const { title, setting, onUpdateSetting } = props
  return (
    <BaseStep {...props}>
      <ChoiceCards
        label={title}
        choices={AGE_GROUPS}
        value={setting.isMinor}
        onChange={(isMinor) => onUpdateSetting({ ...setting, isMinor })}
      />
    </BaseStep>
  )
}

interface DaysStepProps extends StepProps {
  field: 'periodDays' | 'durationDays'
  minValue: number
  maxValue: number
}

function DaysStep({ field, minValue, maxValue, ...props }: DaysStepProps) {
  const { t } = useTrans()
  const answer = props.setting[field]
  const save = (change: (held: typeof answer) => typeof answer) =>
    props.onUpdateSetting((latest) => ({ ...latest, [field]: change(latest[field]) }))
  return (
    <BaseStep {...props}>
      <WheelAnswer unknown={answer.unknown} onUnknown={(unknown) => save((held) => ({ ...held, unknown }))}>
        <NumberPicker
          value={answer.value}
          minValue={minValue}
          maxValue={maxValue}
          unit={t('date.unitDays', { count: answer.value })}
          onValueChange={(turn) => save(({ value }) => ({ value: turn(value), unknown: false }))}
        />
      </WheelAnswer>
    </BaseStep>
  )
}

interface WheelAnswerProps {
  unknown: boolean
  onUnknown: (unknown: boolean) => void
  children: ReactNode
}

/** Wheels, and below them the way out for when she does not know. They fade while their value does not count. */
function WheelAnswer({ unknown, onUnknown, children }: WheelAnswerProps) {
  const { t } = useTrans()
  const tick = unknown
    ? getCommIcon('tick-blue-circular-white-border')
    : getBaseIcon('fill', 'tick-gray-circular-white-border')
  return (
    <>
      <View style={styles.above} />
      <View style={unknown && styles.faded}>{children}</View>
      <View style={styles.below}>
        <Touchable role="checkbox" checked={unknown} style={styles.notSure} onPress={() => onUnknown(!unknown)}>
          <MyImage source={tick} style={styles.tick} />
          <VeltoText style={getFont(unknown ? 'Font-14B-Black20' : 'Font-14N-Gray60')}>{t('setup.notSure')}</VeltoText>
        </Touchable>
      </View>
    </>
  )
}

const styles = StyleSheet.create({
  above: { flex: 7 },
  below: { flex: 10, minHeight: 72, alignItems: 'center' },
  faded: { opacity: 0.4 },
  notSure: { ...BaseStyles.flexRowCenter, minHeight: 44, marginTop: 28, paddingHorizontal: 16, gap: 8 },
  tick: { width: 22, height: 22 },
})
