/*
 * Edits the note of one day. What she types goes into a draft outside the component, and the field
 * shows that draft for as long as there is one, otherwise the stored note. Saving hands the shown
 * text to `saveNote`. Since the draft does not live in this page's state, the guard of the
 * surrounding screen can look at the same text. The layout follows the height of the soft
 * keyboard.
 */
import { useNavigation } from '@react-navigation/native'
import { use, useSyncExternalStore } from 'react'
import { Keyboard, StyleSheet, View } from 'react-native'

import type { Navigation } from '@/framework/navigation/pages'
import { useModuleManager, useRead } from '@/framework/store/hooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { getFieldStyle } from '@/framework/ui/text/getFieldStyle'
import { TextField } from '@/framework/ui/text/TextField'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { DragContext } from '@/framework/ui/touch/DragArea'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { TouchCatcher } from '@/framework/ui/touch/TouchCatcher'
import { softKeyboard } from '@/platform/keyboard'
import { TextPriority } from '@/platform/text-priority'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import { DateBox } from '../DateBox'
import { pageStyles } from '../pageStyles'
import { findNote, getDraft, type NotePlace, saveNote, setDraft } from './noteDrafts'
import { cutText, getNoteText, MAX_NOTE_LENGTH } from './noteText'

interface NotePageProps {
  place: NotePlace
}

/** With less than this above the keyboard, the date and the link would leave her no line to write on. */
const ROOMY_HEIGHT = 420

/** The day's note. The screen that shows it guards its unsaved text with `useNoteGuard`. */
export function NotePage({ place }: NotePageProps) {
  const { day, isFromList } = place
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const app = useModuleManager().services
  const showFailure = useFailureNotice()
  const drag = use(DragContext)
  // Draws the page again whenever the keyboard's height changes, which both the bottom padding and
  // `isCramped` depend on.
  const keyboardHeight = useSyncExternalStore(softKeyboard.subscribe, softKeyboard.getHeight)
  // On a screen 700 high, a keyboard of 300 leaves 400, which is cramped. One of 250 leaves 450,
  // which is not.
  const isCramped = useLayout().screenHeight - keyboardHeight < ROOMY_HEIGHT
  const stored = useRead((services) => findNote(services, place))
  const draft = useRead((services) => getDraft(services, place))
  // An empty draft counts as a draft. With `||` in place of `??`, the stored note would come back
  // as soon as she had erased the last character.
  const note = draft ?? getNoteText(stored)
  // Red as long as a draft exists, even an empty one.
  const saveColor = getColor(draft === undefined ? 'Gray-40' : 'Red-40')

  // The cut text is compared with the shown one, so input that changes nothing creates no draft. A
  // character added to the end of a full note, for example, is cut off again and would otherwise
  // mark the note as unsaved.
  function onNoteChange(typed: string) {
    const text = cutText(typed, MAX_NOTE_LENGTH)
    if (text !== note) setDraft(app, place, text)
  }

  // With `pop`, a list that is already further down the stack is returned to instead of being
  // opened a second time.
  function onNoteList() {
    Keyboard.dismiss()
    navigation.navigate('Notes', { memberKey: place.memberKey }, { pop: true })
  }

  // The order of the children matters. The catcher fills the page but lies beneath the box, so a
  // tap beside the box closes the keyboard while the field and buttons still get theirs. After a
  // save the keyboard closes only on success. On failure it stays open along with her text, and
  // the notice is shown. An open keyboard of 300 pads the page by 310, a closed one by 48.
  return (
    <View style={[styles.page, { paddingBottom: keyboardHeight > 0 ? keyboardHeight + 10 : 48 }]}>
      {!isCramped && <DateBox day={day} />}
      <TouchCatcher style={StyleSheet.absoluteFill} onPress={() => Keyboard.dismiss()} />
      <View style={[styles.box, isCramped && styles.cramped]}>
        <View style={styles.header}>
          <VeltoText role="heading" numberOfLines={1} style={pageStyles.title}>
            {t('event.myDiary')}
          </VeltoText>
          <Touchable
            hitSlop={8}
            style={[styles.save, { borderColor: saveColor }]}
            onPress={() => void saveNote(app, place, note).then(() => Keyboard.dismiss(), showFailure)}
          >
            <VeltoText style={[getFont('Font-12B-Black20'), { color: saveColor }]}>{t('common.save')}</VeltoText>
          </Touchable>
        </View>
        <TextPriority drag={drag} enabled={note !== ''} style={styles.text}>
          <TextField
            multiline
            aria-label={t('event.myDiary')}
            placeholder={t('status.notePlaceholder')}
            placeholderTextColor={getColor('Gray-40')}
            // With the limit known to the field, typing into the middle of a full note cannot push its end out.
            maxLength={MAX_NOTE_LENGTH}
            value={note}
            onChangeText={onNoteChange}
            style={styles.field}
          />
        </TextPriority>
        {!isCramped && (
          <View style={styles.bar}>
            {!isFromList && (
              <Touchable hitSlop={14} onPress={onNoteList}>
                <VeltoText style={getFont('Font-12N-Black20')}>{t('event.diaryList')}</VeltoText>
              </Touchable>
            )}
          </View>
        )}
      </View>
    </View>
  )
}

/**
 * `cramped` makes up for the missing date and bar with small distances of its own. The bar keeps
 * its height of 50 without the link too, so the field is equally high whether or not the note was
 * opened from the list.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  box: { ...BaseStyles.baseBoxWhite, flex: 1, marginHorizontal: LayoutConstants.boxMargin, paddingHorizontal: 20 },
  cramped: { marginTop: 10, paddingBottom: 10 },
  header: { ...BaseStyles.flexRowAdjust, height: 56, gap: 12, borderBottomWidth: 1, borderColor: getColor('Gray-15') },
  save: { minWidth: 60, height: 28, justifyContent: 'center', paddingHorizontal: 12, borderWidth: 1, borderRadius: 14 },
  text: { flex: 1 },
  field: {
    ...getFieldStyle(getFont('Font-14N-Black20')),
    flex: 1,
    paddingTop: 14,
    lineHeight: 22,
    textAlignVertical: 'top',
  },
  bar: { ...BaseStyles.flexRowRight, height: 50 },
})
