import { StyleSheet, View } from 'react-native'

import { getRecordMode, RecordMode, RecordModes } from '@/domain/members/RecordMode'
import { useMemberSetting } from '@/engine/members/memberHooks'
import { useService, useSetting } from '@/framework/store/hooks'
import { useScrollSelectDlg } from '@/framework/ui/dialogs/DialogHooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { useCycleDisplayChoice } from '@/members'
import { shrinkToFit } from '@/platform/fonts/shrinkToFit'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { DayIndicator } from '@/screens/home'
import { useTrans } from '@/texts/AppI18n'

import { useModeCommand } from '../../useModeCommand'
import { Card, CardTitle } from '../parts/Card'
import { READ_ONLY_TEXT, useIfWritable } from './useIfWritable'

/** From the edge of the screen to the content of the card. */
const LEGEND_MARGIN = 37

export function ModeCard({ memberKey }: { memberKey: string }) {
  const { t } = useTrans()
  const members = useService('MemberService')
  const theme = useSetting('theme')
  const { recordMode } = useMemberSetting(memberKey)
  const ifWritable = useIfWritable(memberKey)
  const runCommand = useModeCommand()
  const [wheel, showWheel] = useScrollSelectDlg()
  const cycleDisplay = useCycleDisplayChoice(memberKey, showWheel)

  const chooseMode = () =>
    showWheel({
      title: t('setting.recordMode'),
      data: RecordModes.map(({ mode, mediumNameKey }) => ({ value: mode, label: t(mediumNameKey) })),
      value: recordMode,
      onConfirm: (mode) => {
        if (mode === recordMode) return
        void runCommand(members.changeRecordMode(members.getMember(memberKey), mode), READ_ONLY_TEXT)
      },
    })

  return (
    <Card style={styles.card}>
      <View style={styles.header}>
        <View style={styles.title}>
          <CardTitle>{t('setting.modeSelectionShort')}</CardTitle>
        </View>
        <Selector
          name={t('setting.recordMode')}
          value={t(getRecordMode(recordMode).mediumNameKey)}
          onPress={() => ifWritable(chooseMode)}
        />
        {recordMode === RecordMode.Period && (
          <Selector
            name={t('setting.cycleDisplay')}
            value={cycleDisplay.name}
            onPress={() => ifWritable(cycleDisplay.choose)}
          />
        )}
      </View>
      <DayIndicator theme={theme} memberKey={memberKey} sideRoom={LEGEND_MARGIN} style={styles.legend} />
      {wheel}
    </Card>
  )
}

function Selector({ name, value, onPress }: { name: string; value: string; onPress: () => void }) {
  return (
    <Touchable label={`${name}, ${value}`} hitSlop={5} style={styles.selector} onPress={onPress}>
      <VeltoText key={value} {...shrinkToFit(0.6)} maxFontSizeMultiplier={1.3} style={styles.value}>
        {value}
      </VeltoText>
      <MyImage source={getBaseIcon('fill', 'triangle-down-gray50')} style={styles.triangle} />
    </Touchable>
  )
}

const styles = StyleSheet.create({
  card: { paddingVertical: 0 },
  header: { ...BaseStyles.flexRowLeft, gap: 6, height: 58 },
  title: { flexGrow: 1 },
  selector: {
    ...BaseStyles.flexRowCenter,
    flexShrink: 1,
    gap: 4,
    height: 30,
    paddingHorizontal: 9,
    borderRadius: 10,
    backgroundColor: getColor('Gray-08'),
  },
  value: { ...getFont('Font-12B-Black20'), flexShrink: 1 },
  triangle: { width: 8, height: 8 },
  legend: { paddingVertical: 6, borderTopWidth: 1, borderTopColor: getColor('Gray-15') },
})
