/*
 * Draws one note of the list under its date, folded or in full, with the matches of a search
 * marked. It keeps no state: the parent holds which notes are open and is told of a tap through
 * `onToggle`.
 */
import { StyleSheet, View } from 'react-native'

import type { DayEventRecord } from '@/domain/records'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getIcon } from '@/resources/pictures/FrameworkIcons'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { pageStyles } from '../pageStyles'
import { FOLD_LENGTH, foldText, getNoteText, splitAtMatches } from './noteText'

interface NoteEntryProps {
  record: DayEventRecord
  isOpen: boolean
  /**
   * Only marks matches here. It neither hides the entry nor opens it.
   */
  searchText: string
  onToggle: (record: DayEventRecord) => void
  /** Left out where she may only read. */
  onEdit: ((record: DayEventRecord) => void) | undefined
}

/**
 * The arrow is there if the note is open or longer than `FOLD_LENGTH`. A short note has nothing to
 * unfold, but one that is already open can still be closed.
 */
export function NoteEntry({ record, isOpen, searchText, onToggle, onEdit }: NoteEntryProps) {
  const { t } = useTrans()
  const text = getNoteText(record)
  // The text is folded before it is split, so a match in the hidden part is marked only once the
  // note is open. The drawing below relies on the order of the pieces: those at odd indexes are
  // matches. Of 'had ', 'tea' and ' today', the middle one turns red.
  const pieces = splitAtMatches(isOpen ? text : foldText(text), searchText)
  return (
    <View role="article" aria-label={record.eventDate} style={styles.entry}>
      <View style={[pageStyles.titleLine, styles.titleLine]}>
        <VeltoText role="heading" style={pageStyles.title}>
          {record.eventDate}
        </VeltoText>
        {onEdit && (
          <Touchable label={t('a11y.edit')} hitSlop={10} onPress={() => onEdit(record)}>
            <MyImage source={getBaseIcon('lineal-color', 'edit')} style={styles.editIcon} />
          </Touchable>
        )}
      </View>
      <View style={styles.box}>
        <VeltoText style={styles.text}>
          {pieces.map((piece, index) =>
            index % 2 === 0 ? (
              piece
            ) : (
              <VeltoText key={index} style={styles.match}>
                {piece}
              </VeltoText>
            ),
          )}
        </VeltoText>
        {(isOpen || text.length > FOLD_LENGTH) && (
          <Touchable
            label={t(isOpen ? 'a11y.collapse' : 'a11y.expand')}
            expanded={isOpen}
            hitSlop={14}
            style={styles.fold}
            onPress={() => onToggle(record)}
          >
            <MyImage source={getIcon(isOpen ? 'button-arrow-up' : 'button-arrow-down')} style={styles.arrow} />
          </Touchable>
        )}
      </View>
    </View>
  )
}

/**
 * `match` sets only the font family and colour, and leaves size and line height to the text around
 * it, so a marked word does not shift its line.
 */
const styles = StyleSheet.create({
  entry: { paddingTop: 10 },
  titleLine: { height: 40 },
  editIcon: { width: 20, height: 20 },
  box: { ...BaseStyles.baseBoxWhite, paddingHorizontal: 20, paddingVertical: 16 },
  text: { ...getFont('Font-12N-Black20'), lineHeight: 17, textAlign: 'left' },
  match: { fontFamily: getFont('Font-12N-Red50').fontFamily, color: getColor('Red-50') },
  fold: { alignSelf: 'flex-end', marginTop: 6, marginBottom: -4 },
  arrow: { width: 12, height: 12 },
})
