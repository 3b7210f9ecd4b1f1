/*
 * Lets the user write a reminder's text in a prompt and renders that text below the input as the
 * finished message. The caller opens the prompt through the forwarded ref. The typed text lives in
 * the prompt, which hands it to renderBelow, so the component keeps no state of its own.
 */
import type { ReactNode, Ref } from 'react'
import { StyleSheet, View } from 'react-native'

import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { useToday } from '@/framework/store/hooks'
import { PromptDialog, type PromptDialogHandle } from '@/framework/ui/dialogs/PromptDialog'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import type { Wording } from '../catalogue/Reminder'
import { renderReminderContent } from '../catalogue/wording'

interface ContentPromptDialogProps {
  ref?: Ref<PromptDialogHandle>
  /** The reminder being edited, for the preview. */
  reminder: Wording
}

/** Takes her own text, and shows while she types what its markers will become. */
export function ContentPromptDialog({ ref, reminder }: ContentPromptDialogProps) {
  const { t, language } = useTrans()
  // Stands in for a missing date in the preview: an empty reminderDate becomes today, while
  // '2026-05-01' stays as it is.
  const today = DateTimeUtil.getFormatDate(useToday())
  // As it will read on its day, also before she has chosen one.
  const dated = { ...reminder, reminderDate: reminder.reminderDate || today }
  // The literal types let the text key be built from the marker below: 'A' gives
  // 'notify.templateVariableA'.
  const markers = reminder.eventType === 'none' ? (['A', 'C'] as const) : (['A', 'B', 'C'] as const)

  // In the preview the typed content is spread last, so it replaces the text that the reminder
  // came with.
  return (
    <PromptDialog
      ref={ref}
      title={t('notify.setReminderMessage')}
      confirmBtnColor={getColor('Pink-50')}
      inputProps={{
        multiline: true,
        enterKeyHint: 'enter',
        placeholder: t('notify.remindContentPlaceholder'),
        style: styles.input,
      }}
      renderBelow={(content) => (
        <>
          <Note label={t('notify.templatePreview')}>
            <VeltoText style={styles.preview}>
              {renderReminderContent({ ...dated, content }, { translate: t, language })}
            </VeltoText>
          </Note>
          <Note label={t('notify.templateVariables')}>
            {markers.map((marker) => (
              <VeltoText key={marker} style={styles.legend}>
                {t(`notify.templateVariable${marker}`)}
              </VeltoText>
            ))}
          </Note>
        </>
      )}
    />
  )
}

/**
 * Adds the full-width colon itself, so a label that ended in a colon would show two.
 */
function Note({ label, children }: { label: string; children: ReactNode }) {
  return (
    <View style={styles.note}>
      <VeltoText style={styles.label}>{`${label}：`}</VeltoText>
      {children}
    </View>
  )
}

/**
 * On Android a multiline input centres its text unless textAlignVertical is 'top'.
 */
const styles = StyleSheet.create({
  input: { height: 84, paddingBottom: 8, lineHeight: 18, textAlign: 'left', textAlignVertical: 'top' },
  note: { gap: 2, marginTop: 8 },
  label: { ...getFont('Font-11B-Gray55'), textAlign: 'left' },
  preview: { ...getFont('Font-12N-Black20'), textAlign: 'left' },
  legend: { ...getFont('Font-11N-Gray55'), textAlign: 'left' },
})
