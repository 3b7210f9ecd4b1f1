/*
 * Shows one reminder as a form and hands it to the service on confirmation. The form is a value in
 * state: it is opened from a snapshot of the store, and the cards and the preset strip replace it
 * with changed copies. Confirming checks it with findObstacle and converts it with toRule. Presets
 * take a path of their own: a new or changed one is saved after the reminder, while a deletion is
 * carried out as soon as its question is confirmed.
 */
import { useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import type { ScreenProps } from '@/framework/navigation/pages'
import { useRead, useService } from '@/framework/store/hooks'
import { BottomBtn } from '@/framework/ui/buttons/BottomBtn'
import { useConfirmDlg, useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { HeaderBar } from '@/framework/ui/header/HeaderBar'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { log } from '@/framework/util/log'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'
import { useOperationFailed } from '@/texts/useOperationFailed'

import type { QuickSetting } from '../catalogue/Reminder'
import { SectionTitle } from '../parts/SectionTitle'
import { ContentCard, NameCard, ScheduleCard } from './basicCards'
import { getPresetName } from './choices'
import { PresetStrip } from './PresetStrip'
import { choosePreset, findObstacle, forgetPreset, openForm, presetOf, toChangedPreset, toRule } from './ReminderForm'
import { TimesSection } from './TimesSection'

/** Creates or edits one reminder. Nothing is written before she confirms, except the deletion of a preset. */
export function NewNotifySettingDetail({ navigation, route }: ScreenProps<'NewNotifySettingDetail'>) {
  // A second tap in the list can replace the parameters, and the form must not be saved over that other reminder.
  const [{ memberKey, remindType, isNew = false }] = useState(route.params)
  const { t } = useTrans()
  const notify = useService('NotifyService')
  // The record mode and the stored reminder stay as they were on opening. The presets are copied
  // into state, because a deletion changes them during the visit.
  const { recordMode, stored, ...opening } = useOpening(memberKey, remindType)
  // With nothing stored under this key, openForm returns the blank "Custom" form.
  const [form, setForm] = useState(() => openForm(stored, t))
  const [presets, setPresets] = useState(opening.presets)
  // One key for the visit: confirming again while a slow save is under way must not add a second preset.
  const [newPresetKey] = useState(() => notify.createQuickSettingKey())
  const [isDeletingPresets, setDeletingPresets] = useState(false)

  const operationFailed = useOperationFailed()
  const [infoDialog, inform] = useInfoDlg()
  const [confirmDialog, confirm] = useConfirmDlg()
  const [presetQuestion, askAboutPreset] = useConfirmDlg({
    cancelText: t('notify.quickSettingNo'),
    confirmText: t('notify.quickSettingYes'),
  })

  // A save can end after she has left, or end twice after a double tap; neither may close the screen below.
  const leave = () => navigation.isFocused() && navigation.goBack()

  // The reminder goes first, and a preset is saved only once that has succeeded. If the reminder
  // fails, the screen stays open with the form intact. If only the preset fails, the error is just
  // logged, because the reminder itself is already stored.
  function save(preset?: QuickSetting) {
    notify.saveMemberReminder(memberKey, remindType, toRule(form)).then(() => {
      leave()
      if (preset) notify.saveQuickSetting(preset).catch((error) => log.error('saveQuickSetting failed', error))
    }, operationFailed)
  }

  function onSave() {
    const obstacle = findObstacle(form, recordMode)
    if (obstacle) return inform(t('dlg.kindReminder'), t(obstacle))
    // The question below is only for a new reminder that was not filled from a preset. In the
    // other cases a selected preset is updated along with the reminder, but only if she changed
    // it: toChangedPreset returns undefined for an untouched preset or when none is selected.
    if (!isNew || presetOf(form)) return save(toChangedPreset(form, t))
    // Both answers save the reminder; the first also stores the same rule as a preset under the
    // key made for this visit.
    askAboutPreset(
      t('notify.quickSetting'),
      t('notify.saveAsQuickSetting'),
      () => save({ ...toRule(form), key: newPresetKey }),
      () => save(),
    )
  }

  function onDeletePress() {
    // A new reminder is not stored yet, so leaving is all it takes to drop it.
    if (isNew) return leave()
    confirm(t('dlg.kindReminder'), t('notify.deleteRemindConfirm'), () => {
      notify.deleteMemberReminder(memberKey, remindType).then(leave, operationFailed)
    })
  }

  function onPresetDelete(preset: QuickSetting) {
    const question = t('notify.deleteQuickSettingConfirm', { name: getPresetName(preset, t) })
    confirm(t('notify.quickSetting'), question, () => {
      notify.deleteQuickSetting(preset.key).then(() => {
        // The list in state is a copy and does not follow the store, so it is read again after the
        // deletion.
        setPresets(notify.getQuickSettings(recordMode))
        // Works on the current form, not on the one from when the question was asked, because
        // edits made while the deletion was running would be lost otherwise.
        setForm((current) => forgetPreset(current, preset.key))
        setDeletingPresets(false)
      }, operationFailed)
    })
  }

  return (
    <View style={BaseStyles.basePage}>
      <HeaderBar
        title={t('titles.notifySettingDetailTitle')}
        onBack={leave}
        right={
          <Touchable onPress={onDeletePress} style={styles.delete}>
            <VeltoText allowFontScaling={false} style={styles.deleteText}>
              {t('common.delete')}
            </VeltoText>
          </Touchable>
        }
      />
      <ScrollView contentContainerStyle={styles.content}>
        <SectionTitle
          title={t('notify.quickSetting')}
          isDeleting={isDeletingPresets}
          onToggleDelete={() => setDeletingPresets(!isDeletingPresets)}
        />
        <PresetStrip
          presets={presets}
          selected={form.selectedPreset}
          isDeleting={isDeletingPresets}
          onPress={(preset) => setForm(choosePreset(form, preset, t))}
          onDelete={onPresetDelete}
        />
        <SectionTitle title={t('member.basicInfo')} />
        <NameCard form={form} onChange={setForm} />
        <ScheduleCard form={form} onChange={setForm} memberKey={memberKey} recordMode={recordMode} />
        <ContentCard form={form} onChange={setForm} />
        <TimesSection times={form.times} onChange={(times) => setForm({ ...form, times })} />
      </ScrollView>
      <BottomBtn title={t('common.confirm')} btnStyle={styles.confirm} onPress={onSave} />
      {infoDialog}
      {confirmDialog}
      {presetQuestion}
    </View>
  )
}

/** What is stored when the screen opens. It holds for the whole visit, so that nothing changes under her thumb. */
function useOpening(memberKey: string, reminderKey: string) {
  // Finds no reminder when the key is new, which leaves `stored` undefined.
  const current = useRead(({ NotifyService: notify }) => {
    const recordMode = notify.getRecordMode(memberKey)
    const stored = notify.getMemberReminders(memberKey).find(({ key }) => key === reminderKey)
    return { recordMode, stored, presets: notify.getQuickSettings(recordMode) }
  })
  // useState keeps the value of the first render and ignores the later ones, so a change in the
  // store cannot replace the snapshot.
  return useState(current)[0]
}

const styles = StyleSheet.create({
  content: { paddingBottom: 30 },
  delete: { justifyContent: 'center', height: '100%', paddingLeft: 8, paddingRight: 16 },
  deleteText: getFont('Font-14B-Red50'),
  confirm: { width: 220 },
})
