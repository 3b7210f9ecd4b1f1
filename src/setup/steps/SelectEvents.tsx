import { StyleSheet, View } from 'react-native'

import { EventGroup, EventType } from '@/domain/events/EventType'
import { getDefaultInitSetting, type InitSetting } from '@/domain/members/InitSetting'
import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { type CommonIconKey, getCommIcon } from '@/resources/pictures/IconRegistry'
import { type TextKey, useTrans } from '@/texts/AppI18n'

import { BaseStep, type StepProps } from './BaseStep'
import { Tick } from './ChoiceCards'

/** Types and groups are numbered separately: sleep and the symptoms are both 2. */
type Item = { name: TextKey; icon: CommonIconKey } & ({ type: EventType } | { group: EventGroup })

const ITEMS: readonly Item[] = [
  { type: EventType.Weight, name: 'setup.weightRecord', icon: 'weight' },
  { type: EventType.Temper, name: 'setup.temperatureRecord', icon: 'temperature' },
  { type: EventType.Height, name: 'setup.heightRecord', icon: 'height' },
  { type: EventType.Sleep, name: 'setup.sleepRecord', icon: 'sleep' },
  { group: EventGroup.Symptom, name: 'setup.statusSymptomRecord', icon: 'symptom' },
  { group: EventGroup.Medicine, name: 'setup.medicationRecord', icon: 'medicine' },
]

/** What the health mode records: at least one thing, and everything when she skips the question. */
export function SelectEvents(props: StepProps) {
  const { setting, onUpdateSetting } = props
  const { t } = useTrans()
  const [infoDialog, inform] = useInfoDlg()

  function onNext() {
    if (ITEMS.some((item) => isChosen(setting, item))) props.onNext()
    else inform(t('setup.warmTip'), t('setup.selectRecordType'))
  }

  function onSkip() {
    const { eventTypes, eventGroups } = getDefaultInitSetting()
    props.onSkip({ ...setting, eventTypes, eventGroups })
  }

  return (
    <BaseStep {...props} onNext={onNext} onSkip={onSkip}>
      <View style={styles.box}>
        {ITEMS.map((item, index) => (
          <Touchable
            key={item.name}
            role="checkbox"
            checked={isChosen(setting, item)}
            style={[styles.row, index > 0 && styles.divided]}
            onPress={() => onUpdateSetting((latest) => toggleItem(latest, item))}
          >
            <MyImage source={getCommIcon(item.icon)} style={styles.icon} />
            <VeltoText style={styles.name}>{t(item.name)}</VeltoText>
            <Tick ticked={isChosen(setting, item)} />
          </Touchable>
        ))}
      </View>
      {infoDialog}
    </BaseStep>
  )
}

function isChosen({ eventTypes, eventGroups }: InitSetting, item: Item): boolean {
  return 'type' in item ? eventTypes.includes(item.type) : eventGroups.includes(item.group)
}

function toggleItem(setting: InitSetting, item: Item): InitSetting {
  return 'type' in item
    ? { ...setting, eventTypes: toggle(setting.eventTypes, item.type) }
    : { ...setting, eventGroups: toggle(setting.eventGroups, item.group) }
}

function toggle<Code>(codes: readonly Code[], code: Code): Code[] {
  return codes.includes(code) ? codes.filter((other) => other !== code) : [...codes, code]
}

const styles = StyleSheet.create({
  // The rows share the height there is, so that all six show on a short phone.
  box: { ...BaseStyles.baseBoxWhite, flexGrow: 1, maxHeight: ITEMS.length * 64, paddingHorizontal: 14 },
  row: { ...BaseStyles.flexRowLeft, flexGrow: 1, minHeight: 48, gap: 12 },
  divided: { borderTopWidth: 1, borderTopColor: getColor('Gray-15') },
  icon: { width: 28, height: 28 },
  name: { ...getFont('Font-16B-Black20'), flex: 1, textAlign: 'left' },
})
