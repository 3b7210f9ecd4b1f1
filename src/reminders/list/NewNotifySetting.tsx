import { useNavigation } from '@react-navigation/native'
import { useRef } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { useMembers } from '@/engine/members/memberHooks'
import type { Navigation } from '@/framework/navigation/pages'
import { useService } from '@/framework/store/hooks'
import { BottomBtn } from '@/framework/ui/buttons/BottomBtn'
import { useConfirmDlg, useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { DeviceUtil } from '@/framework/util/DeviceUtil'
import { ScrollPriority } from '@/platform/scroll-priority'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { Trans, useTrans } from '@/texts/AppI18n'
import { useOperationFailed } from '@/texts/useOperationFailed'

import type { Reminder } from '../catalogue/Reminder'
import { Bullet } from '../parts/Bullet'
import { NotifyPermissionChecker, type PermissionCheckerHandle } from '../permission/NotifyPermissionChecker'
import { usePermitCheck } from '../permission/usePermitCheck'
import { MemberReminders } from './MemberReminders'

/** The reminder page of the settings screen. `selected` is true while it is the page shown. */
export function NewNotifySetting({ selected }: { selected: boolean }) {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const notify = useService('NotifyService')
  const members = useMembers()
  const checker = useRef<PermissionCheckerHandle>(null)
  const operationFailed = useOperationFailed()
  const [tipDialog, checkHasNotifyPermit] = usePermitCheck()
  const [confirmDialog, confirm] = useConfirmDlg()
  const [infoDialog, inform] = useInfoDlg()

  function onSwitchChange(memberKey: string, reminder: Reminder, on: boolean) {
    if (!checkHasNotifyPermit()) return
    notify.saveMemberReminder(memberKey, reminder.key, { ...reminder, on }).catch(operationFailed)
  }

  function onItemPress(memberKey: string, { key }: Reminder) {
    navigation.navigate('NewNotifySettingDetail', { memberKey, remindType: key })
  }

  function onAddRemind(memberKey: string) {
    if (!checkHasNotifyPermit()) return
    navigation.navigate('NewNotifySettingDetail', { memberKey, remindType: newReminderKey(memberKey), isNew: true })
  }

  async function onClearAll() {
    // Taking the events out of her calendar needs the same access as putting them in.
    if (DeviceUtil.isAndroid && !notify.hasNotifyPermit() && !checker.current?.hasRequested()) {
      const granted = await checker.current?.startCheckPermission()
      if (granted === false) inform(t('dlg.kindReminder'), t('notify.closeCalendarNeedPermission'))
      if (!granted) return
    }
    confirm(t('dlg.kindReminder'), t('notify.closeAllRemindConfirm'), () => notify.clearAll().catch(operationFailed))
  }

  return (
    <View style={BaseStyles.basePage}>
      <NotifyPermissionChecker ref={checker} active={selected} />
      <ScrollPriority>
        <ScrollView contentContainerStyle={styles.content}>
          {members.map((member) => (
            <MemberReminders
              key={member.recordKey}
              member={member}
              onSwitch={(reminder, on) => onSwitchChange(member.recordKey, reminder, on)}
              onOpen={(reminder) => onItemPress(member.recordKey, reminder)}
              onAdd={() => onAddRemind(member.recordKey)}
            />
          ))}
          {DeviceUtil.isAndroid && <CalendarNote />}
        </ScrollView>
      </ScrollPriority>
      <BottomBtn title={t('notify.closeAllRemind')} onPress={() => void onClearAll().catch(operationFailed)} />
      {tipDialog}
      {confirmDialog}
      {infoDialog}
    </View>
  )
}

const newReminderKey = (memberKey: string) => `custom-${memberKey}-${Date.now()}`

function CalendarNote() {
  const { t } = useTrans()
  const bold = <VeltoText style={styles.emphasis} />
  return (
    <View style={styles.note}>
      <VeltoText style={styles.noteTitle}>{t('setting.attention')}</VeltoText>
      {([1, 2, 3] as const).map((line) => (
        <Bullet key={line} style={styles.noteLine}>
          <Trans i18nKey={`setting.calendarWarnDetail${line}`}>
            {bold}
            {bold}
            {bold}
          </Trans>
        </Bullet>
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  content: { paddingBottom: 30 },
  note: { gap: 6, marginTop: 26, paddingHorizontal: LayoutConstants.boxMargin + 6 },
  noteTitle: { ...getFont('Font-13B-Black20'), textAlign: 'left' },
  noteLine: getFont('Font-12N-Gray55'),
  // These words stand within a line. Centred like a text of their own, they would leave its baseline.
  emphasis: { ...getFont('Font-12B-Black20'), textAlignVertical: 'auto' },
})
