import { useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { useCurrentMemberKey } from '@/engine/members/memberHooks'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useRead, useService } from '@/framework/store/hooks'
import { useConfirmDlg, useListSelectDlg, useSelectTimeDlg } from '@/framework/ui/dialogs/DialogHooks'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { range } from '@/framework/ui/wheel/PickerOption'
import { Utils } from '@/framework/util/Utils'
import { BaseStyles } from '@/resources/BaseStyles'
import { useTrans } from '@/texts/AppI18n'
import { useOperationFailed } from '@/texts/useOperationFailed'

import { AddButton } from '../parts/AddButton'
import { Card } from '../parts/Card'
import { DeleteBadge } from '../parts/DeleteBadge'
import { SectionTitle } from '../parts/SectionTitle'
import { NotifyPermissionChecker } from '../permission/NotifyPermissionChecker'
import { usePermitCheck } from '../permission/usePermitCheck'
import { DEFAULT_LEGACY_TIME, type LegacyTime, readPreDays } from '../rules/notifySetting'

/**
 * Edits the legacy times of one member; each change is saved at once. For a member who has rules the times are derived
 * from those, and a change made here does not last. No screen leads here at present.
 */
export function MemberNotifySetting({ route }: ScreenProps<'MemberNotifySetting'>) {
  const { t } = useTrans()
  const notify = useService('NotifyService')
  const currentKey = useCurrentMemberKey()
  const memberKey = route.params?.memberKey ?? currentKey
  const times = useRead((app) => app.NotifyService.getMemberNotifySetting(memberKey).times ?? [])
  const [isDeleting, setDeleting] = useState(false)

  const operationFailed = useOperationFailed()
  const [tipDialog, checkHasNotifyPermit] = usePermitCheck()
  const [listDialog, selectFromList] = useListSelectDlg()
  const [timeDialog, selectTime] = useSelectTimeDlg()
  const [confirmDialog, confirm] = useConfirmDlg()

  function save(changed: readonly LegacyTime[]) {
    if (Utils.deepEqual(changed, times)) return
    const entry = { ...notify.getMemberNotifySetting(memberKey), times: changed }
    notify.saveMemberNotifySetting(memberKey, entry).catch(operationFailed)
  }

  const change = (entry: LegacyTime, fields: Partial<LegacyTime>) =>
    save(times.map((other) => (other === entry ? { ...entry, ...fields } : other)))

  const onPreDays = (entry: LegacyTime) =>
    selectFromList({
      title: t('notify.advanceDaysPrompt'),
      data: range(0, 10).map((count) => ({
        value: count,
        label: t(count === 0 ? 'notify.theDay' : 'notify.advanceDays', { count }),
      })),
      value: readPreDays(entry.preDays),
      onConfirm: (preDays) => change(entry, { preDays }),
    })

  const onNotifyTime = (entry: LegacyTime) =>
    selectTime(
      t('notify.notifyTimePrompt'),
      DateTimeUtil.parseNowTimeStr(entry.time || DEFAULT_LEGACY_TIME.time),
      (date) => change(entry, { time: `${date.getHours()}:${Utils.paddingZero(date.getMinutes())}` }),
    )

  const onDeleteNotify = (entry: LegacyTime) =>
    confirm(t('dlg.deleteConfirm'), t('notify.confirmDeleteNotify', { time: entry.time }), () =>
      save(times.filter((other) => other !== entry)),
    )

  const ifPermitted = (action: () => void) => () => checkHasNotifyPermit() && action()

  return (
    <View style={BaseStyles.basePage}>
      <NotifyPermissionChecker />
      <ScrollView contentContainerStyle={styles.content}>
        <SectionTitle
          title={t('notify.timedReminder')}
          isDeleting={isDeleting}
          onToggleDelete={() => setDeleting(!isDeleting)}
        />
        {times.map((entry, index) => (
          <View key={index}>
            <Card
              items={[
                {
                  title: t('notify.dateLabel'),
                  info: t(entry.preDays === 0 ? 'notify.theDay' : 'notify.advanceDaysFormat', { count: entry.preDays }),
                  action: ifPermitted(() => onPreDays(entry)),
                },
                { title: t('notify.timeLabel'), info: entry.time, action: ifPermitted(() => onNotifyTime(entry)) },
              ]}
            />
            {isDeleting && (
              <DeleteBadge
                subject={entry.time}
                onPress={ifPermitted(() => onDeleteNotify(entry))}
                style={styles.badge}
              />
            )}
          </View>
        ))}
        <Card
          items={[]}
          footerComponent={
            <AddButton
              title={t('notify.addMoreTime')}
              ruled={false}
              onPress={ifPermitted(() => save([...times, { ...DEFAULT_LEGACY_TIME }]))}
            />
          }
        />
      </ScrollView>
      {tipDialog}
      {listDialog}
      {timeDialog}
      {confirmDialog}
    </View>
  )
}

const styles = StyleSheet.create({
  content: { paddingBottom: 30 },
  badge: { position: 'absolute', top: 8, right: LayoutConstants.boxMargin - 4 },
})
