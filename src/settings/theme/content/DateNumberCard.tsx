import { useRef } from 'react'
import { StyleSheet, View } from 'react-native'

import { ThemeColors } from '@/domain/theme/Theme'
import { useRead, useService } from '@/framework/store/hooks'
import { useConfirmDlg } from '@/framework/ui/dialogs/DialogHooks'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { RoundTick } from '@/framework/ui/tick/RoundTick'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'
import { useOperationFailed } from '@/texts/useOperationFailed'

import { Card, CardTitle } from '../parts/Card'
import { SampleDay } from '../parts/SampleDay'
import { getMarkerOptions, type MarkerOption } from './markerOptions'
import { useIfWritable } from './useIfWritable'

export function DateNumberCard({ memberKey }: { memberKey: string }) {
  const { t } = useTrans()
  const members = useService('MemberService')
  const options = useRead((app) =>
    getMarkerOptions(app.MemberService.getMemberSetting(memberKey), app.PeriodService.isFertilityAvailable(memberKey)),
  )
  const ifWritable = useIfWritable(memberKey)
  const onFailure = useOperationFailed()
  const [question, ask] = useConfirmDlg()
  const isSaving = useRef(false)

  function save({ change }: MarkerOption) {
    isSaving.current = true
    void members
      .updateMemberSettings(memberKey, change)
      .catch(onFailure)
      .finally(() => (isSaving.current = false))
  }

  function choose(option: MarkerOption) {
    if (isSaving.current || (option.isOn && !option.isChance)) return
    const { predictionMethod } = option.change
    const changesMethod = predictionMethod && predictionMethod !== members.getMemberSetting(memberKey).predictionMethod
    ifWritable(() => {
      if (changesMethod) ask(t('dlg.kindReminder'), t('setting.enableAIPredictionConfirm'), () => save(option))
      else save(option)
    })
  }

  if (options.length === 0) return null
  return (
    <Card style={styles.card}>
      <CardTitle>{t('setting.dateNumberDisplay')}</CardTitle>
      <View role="radiogroup" aria-label={t('setting.dateNumberDisplay')} style={styles.numbers}>
        {options.map((each) => !each.isChance && <Row key={each.nameKey} option={each} onPress={() => choose(each)} />)}
      </View>
      {options.map((each) => each.isChance && <Row key={each.nameKey} option={each} onPress={() => choose(each)} />)}
      {question}
    </Card>
  )
}

function Row({
  option: { nameKey, isChance, isOn, day, text },
  onPress,
}: {
  option: MarkerOption
  onPress: () => void
}) {
  const { t } = useTrans()
  return (
    <Touchable
      role={isChance ? 'checkbox' : 'radio'}
      checked={isOn}
      style={[styles.row, isChance && styles.chance]}
      onPress={onPress}
    >
      <View aria-hidden style={styles.sample}>
        <SampleDay {...day} />
        <VeltoText style={[getFont('Font-9B-Gray40'), isChance && day.color && { color: ThemeColors[day.color] }]}>
          {text}
          {isChance && <VeltoText style={styles.percent}>%</VeltoText>}
        </VeltoText>
      </View>
      <View style={styles.texts}>
        <VeltoText style={styles.name}>{t(nameKey)}</VeltoText>
        {isChance && <VeltoText style={styles.note}>{t('setting.calculatedByAlgorithmReference')}</VeltoText>}
      </View>
      <RoundTick ticked={isOn} />
    </Touchable>
  )
}

const styles = StyleSheet.create({
  card: { paddingBottom: 4 },
  numbers: { paddingVertical: 6 },
  row: { ...BaseStyles.flexRowLeft, gap: 6, minHeight: 48 },
  chance: { minHeight: 60, paddingVertical: 8, borderTopWidth: 1, borderTopColor: getColor('Gray-15') },
  sample: { flexDirection: 'row', alignItems: 'flex-end', gap: 2, width: 56 },
  percent: { fontSize: 7 },
  texts: { flex: 1 },
  name: { ...getFont('Font-13B-Black20'), textAlign: 'left' },
  note: { ...getFont('Font-11N-Gray55'), textAlign: 'left' },
})
