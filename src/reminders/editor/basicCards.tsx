import { StyleSheet } from 'react-native'

import type { RecordMode } from '@/domain/members/RecordMode'
import { useMemberSetting } from '@/engine/members/memberHooks'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { useListSelectDlg, usePromptDlg, useSelectDateDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useMountedDialog } from '@/framework/ui/dialogs/useMountedDialog'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { isRangeEvent } from '../catalogue/NotifyCatalog'
import type { Schedule } from '../catalogue/Reminder'
import { getDateRelationLabel, getEventTypeLabel, renderReminderContent } from '../catalogue/wording'
import { Card } from '../parts/Card'
import { DAY_RELATION_OPTIONS, getEventTypeOptions } from './choices'
import { ContentPromptDialog } from './ContentPromptDialog'
import { DateRelationWheelDialog } from './DateRelationWheelDialog'
import {
  chooseEvent,
  editableText,
  type ReminderForm,
  rename,
  reschedule,
  rewriteText,
  wordingOf,
} from './ReminderForm'

interface CardProps {
  form: ReminderForm
  onChange: (form: ReminderForm) => void
}

export function NameCard({ form, onChange }: CardProps) {
  const { t } = useTrans()
  const [dialog, prompt] = usePromptDlg({ allowEmpty: true })
  const title = t('notify.itemName')
  const placeholder = t('notify.itemNamePlaceholder')

  const action = () =>
    prompt({
      title,
      placeholder,
      value: form.name,
      preCheck: (text) => (text.trim() ? undefined : t('notify.itemNameEmptyError')),
      onOK: (text) => onChange(rename(form, text)),
    })

  return (
    <>
      <Card
        items={[{ icon: getBaseIcon('lineal-black', 'text-letter'), title, info: form.name || placeholder, action }]}
      />
      {dialog}
    </>
  )
}

export function ScheduleCard({
  form,
  onChange,
  memberKey,
  recordMode,
}: CardProps & { memberKey: string; recordMode: RecordMode }) {
  const { t } = useTrans()
  const { ovulationType } = useMemberSetting(memberKey)
  const [listDialog, selectFromList] = useListSelectDlg()
  const [dateDialog, selectDate] = useSelectDateDlg()
  const [wheelDialog, selectRelation] = useMountedDialog(DateRelationWheelDialog, {})
  const events = getEventTypeOptions(recordMode, ovulationType, form.eventType)
  const onReschedule = (change: Partial<Schedule>) => onChange(reschedule(form, change, t))

  const onEventTypeSelect = () =>
    selectFromList({
      title: t('notify.eventType'),
      data: events.map((value) => ({ value, label: getEventTypeLabel(value, t) })),
      value: form.eventType,
      onConfirm: (eventType) => onChange(chooseEvent(form, eventType, t)),
    })

  function onDateSelect() {
    if (form.eventType === 'none') {
      const day = form.reminderDate ? DateTimeUtil.parseDateStr(form.reminderDate) : DateTimeUtil.getTodayTime()
      selectDate(t('dlg.selectDate'), day, (date) => onReschedule({ reminderDate: DateTimeUtil.getFormatDate(date) }))
    } else if (isRangeEvent(form.eventType)) {
      selectRelation(form, onReschedule)
    } else {
      const current = DAY_RELATION_OPTIONS.find(
        ({ offsetType, offsetDays }) => offsetType === form.offsetType && offsetDays === form.offsetDays,
      )
      selectFromList({
        title: t('notify.dateLabel'),
        data: DAY_RELATION_OPTIONS.map((value) => ({ value, label: getDateRelationLabel({ ...form, ...value }, t) })),
        value: current ?? DAY_RELATION_OPTIONS[0],
        onConfirm: (relation) => relation && onReschedule(relation),
      })
    }
  }

  const eventRow = {
    icon: getBaseIcon('lineal-black', 'text-type'),
    title: t('notify.eventType'),
    info: getEventTypeLabel(form.eventType, t),
    action: onEventTypeSelect,
  }
  const dateRow = {
    icon: getBaseIcon('lineal-black', 'calendar'),
    title: t('notify.dateLabel'),
    info: getDateRelationLabel(form, t),
    action: onDateSelect,
  }
  return (
    <>
      <Card items={events.length > 1 ? [eventRow, dateRow] : [dateRow]} />
      {listDialog}
      {dateDialog}
      {wheelDialog}
    </>
  )
}

export function ContentCard({ form, onChange }: CardProps) {
  const { t, language } = useTrans()
  const reminder = wordingOf(form)
  const [dialog, prompt] = useMountedDialog(ContentPromptDialog, { reminder })
  const hasPreview = form.eventType !== 'none' || form.reminderDate !== ''

  const action = () =>
    prompt({ value: editableText(form, language), onOK: (text) => onChange(rewriteText(form, text, language)) })

  return (
    <>
      <Card
        items={[{ icon: getBaseIcon('lineal-black', 'message'), title: t('notify.remindContent'), action }]}
        footerComponent={
          <Touchable onPress={action} style={styles.previewArea}>
            <VeltoText style={hasPreview ? styles.preview : styles.placeholder}>
              {hasPreview
                ? renderReminderContent(reminder, { translate: t, language })
                : t('notify.remindContentPlaceholder')}
            </VeltoText>
          </Touchable>
        }
      />
      {dialog}
    </>
  )
}

const styles = StyleSheet.create({
  previewArea: { marginTop: -6, paddingBottom: 18 },
  preview: { ...getFont('Font-12N-Gray60'), lineHeight: 19, textAlign: 'left' },
  placeholder: { ...getFont('Font-12N-Gray50'), lineHeight: 19, textAlign: 'left' },
})
