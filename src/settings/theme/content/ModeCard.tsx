import { StyleSheet, View } from 'react-native'

import { getRecordMode, RecordMode, RecordModes } from '@/domain/members/RecordMode'
import { useMemberSetting } from '@/engine/members/memberHooks'
import { useService, useSetting } from '@/framework/store/hooks'
import { type ListSelectDialogHandle, ScrollSelectDialog } from '@/framework/ui/dialogs/ListSelectDialog'
import { type MountedDialog, useMountedDialog } from '@/framework/ui/dialogs/useMountedDialog'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { getCycleDisplays } from '@/members'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { DayIndicator } from '@/screens/home'
import { useTrans } from '@/texts/AppI18n'

import { useModeCommand } from '../../useModeCommand'
import { Card, CardTitle } from '../parts/Card'
import { READ_ONLY_TEXT, useMemberEditing } from './useMemberEditing'

export function ModeCard({ memberKey }: { memberKey: string }) {
  const { t } = useTrans()
  const members = useService('MemberService')
  const theme = useSetting('theme')
  const setting = useMemberSetting(memberKey)
  const { ifWritable, showFailure } = useMemberEditing(memberKey)
  const runCommand = useModeCommand()
  const [wheel, showWheel]: MountedDialog<ListSelectDialogHandle['show']> = useMountedDialog(ScrollSelectDialog, {})
  const { recordMode } = setting
  const { offered, current } = getCycleDisplays(setting)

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

  const chooseOvulation = () =>
    showWheel({
      title: t('setting.setOvulationTypeTitle'),
      data: offered.map((value) => ({ value, label: t(value.nameKey) })),
      value: current,
      onConfirm: (chosen) => {
        if (chosen !== current) members.updateMemberSettings(memberKey, chosen.setting).catch(showFailure)
      },
    })

  return (
    <Card style={styles.card}>
      <View style={styles.header}>
        <CardTitle>{t('setting.modeSelectionShort')}</CardTitle>
        <Selector
          name={t('setting.recordMode')}
          value={t(getRecordMode(recordMode).mediumNameKey)}
          onPress={() => ifWritable(chooseMode)}
        />
        {recordMode === RecordMode.Period && (
          <Selector
            name={t('setting.cycleDisplay')}
            value={t(current?.nameKey ?? 'setting.setOvulationTypeTitle')}
            onPress={() => ifWritable(chooseOvulation)}
          />
        )}
      </View>
      <DayIndicator theme={theme} memberKey={memberKey} style={styles.legend} />
      {wheel}
    </Card>
  )
}

function Selector({ name, value, onPress }: { name: string; value: string; onPress: () => void }) {
  return (
    <Touchable label={`${name}, ${value}`} hitSlop={5} style={styles.selector} onPress={onPress}>
      <VeltoText style={getFont('Font-12B-Black20')}>{value}</VeltoText>
      <MyImage source={getBaseIcon('fill', 'triangle-down-gray50')} style={styles.triangle} />
    </Touchable>
  )
}

const styles = StyleSheet.create({
  card: { paddingVertical: 0 },
  header: { ...BaseStyles.flexRowLeft, gap: 6, height: 58 },
  selector: {
    ...BaseStyles.flexRowCenter,
    gap: 4,
    height: 30,
    paddingHorizontal: 9,
    borderRadius: 10,
    backgroundColor: getColor('Gray-08'),
  },
  triangle: { width: 8, height: 8 },
  legend: { paddingVertical: 6, borderTopWidth: 1, borderTopColor: getColor('Gray-15') },
})
