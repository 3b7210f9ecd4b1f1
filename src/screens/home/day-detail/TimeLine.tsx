/*
 * Lists the entries of a day as rows along a vertical line, with the clock time on the left and a
 * card on the right. The rows are read from the store through getDetailEntries, already sorted,
 * and the mode decides which parts of a row can be pressed. In Edit the time becomes a button, in
 * Delete the whole card does, and otherwise a card with a logged value opens its type. For a
 * member she may not write to, the rows are plain views whatever the mode says. Nothing is changed
 * here: presses go to the callbacks of the parent.
 */
import { ScrollView, StyleSheet, View } from 'react-native'

import { EventType } from '@/domain/events/EventType'
import { useIsMemberWritable } from '@/engine/members/memberHooks'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { useRead, useToday } from '@/framework/store/hooks'
import { EmptyRow } from '@/framework/ui/empty/EmptyRow'
import { MyImage } from '@/framework/ui/image/MyImage'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { ScrollPriority } from '@/platform/scroll-priority'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { SpacedText } from '../SpacedText'
import { type DetailEntry, getDetailEntries } from './detailEntries'
import { DetailPageMode } from './DetailPageMode'

/**
 * The height taken up around the list, which the empty row subtracts from the screen. The 50
 * equals the height of the day box in DetailMenu, so change them together.
 */
const AROUND_THE_LIST = 50 + LayoutConstants.navBarHeight + LayoutConstants.tabBarHeight
const ROW_GAP = 10
const BADGE = 20
const editBadge = getBaseIcon('fill', 'edit-yellow-circular-white-border')
const deleteBadge = getBaseIcon('fill', 'delete-red-circular-white-border')

interface EntryActions {
  onOpen: (eventType: EventType) => void
  onDelete: (entry: DetailEntry) => void
  onEditTime: (entry: DetailEntry) => void
}

/**
 * The key on ScrollPriority is the day, so moving to another day mounts a new scroll view that
 * starts at the top instead of keeping the old offset.
 */
export function TimeLine({ day, mode, ...actions }: EntryActions & { day: number; mode: DetailPageMode }) {
  const { t } = useTrans()
  const { screenHeight, headerMargin } = useLayout()
  const today = useToday()
  // Losing write access does not reset the mode, so it is applied at the rows: Time is told that
  // it is not in edit, and Card gets null.
  const writable = useIsMemberWritable()
  const entries = useRead((app) => getDetailEntries(app, t, day, today))
  return (
    <ScrollPriority key={day}>
      <ScrollView nestedScrollEnabled showsVerticalScrollIndicator={false}>
        {entries.length ? (
          <View role="list" style={styles.list}>
            {entries.map((entry, place) => (
              <View key={getRowKey(entries, place)} role="listitem" style={styles.row}>
                <View style={[styles.line, place === 0 && styles.first, place === entries.length - 1 && styles.last]} />
                <Time entry={entry} inEdit={writable && mode === DetailPageMode.Edit} onEditTime={actions.onEditTime} />
                <Card entry={entry} mode={writable ? mode : null} {...actions} />
              </View>
            ))}
          </View>
        ) : (
          <EmptyRow containerHeight={screenHeight - headerMargin - AROUND_THE_LIST} />
        )}
      </ScrollView>
    </ScrollPriority>
  )
}

/** Made from the content: when a row above is deleted, the card under her finger must not become another entry. */
function getRowKey(entries: readonly DetailEntry[], place: number): string {
  // Only rows up to this one are counted, which numbers equal entries in order. Rows A, B, A get
  // the keys "A 1", "B 1" and "A 2"; when B is deleted, both A rows keep theirs. A plain index
  // would turn the last row from 2 into 1.
  const names = entries.slice(0, place + 1).map((entry) => [entry.eventTime, entry.eventName, entry.valueName].join())
  return `${names[place]} ${names.filter((name) => name === names[place]).length}`
}

function Time({
  entry,
  inEdit,
  onEditTime,
}: Pick<EntryActions, 'onEditTime'> & { entry: DetailEntry; inEdit: boolean }) {
  const { t } = useTrans()
  const time = DateTimeUtil.getFormatTime(entry.eventTime, true, true, false)
  const text = (
    <VeltoText numberOfLines={1} maxFontSizeMultiplier={1.2} style={styles.clock}>
      {time}
    </VeltoText>
  )
  // The dot with its margins is as wide as the badge, 6 + 8 + 6 = 20, so the clock text does not
  // shift when Edit is switched on.
  if (!inEdit) {
    return (
      <View style={styles.time}>
        {text}
        <View style={styles.dot} />
      </View>
    )
  }
  return (
    <Touchable label={`${t('home.editTime')} ${time}`} style={styles.time} onPress={() => onEditTime(entry)}>
      {text}
      <MyImage source={editBadge} style={styles.badge} />
    </Touchable>
  )
}

/** `mode` is null for someone who may only read. */
function Card({ entry, mode, onOpen, onDelete }: EntryActions & { entry: DetailEntry; mode: DetailPageMode | null }) {
  const { t } = useTrans()
  // Shared by the three forms of the card below, which differ only in what a press does and in the
  // badge.
  const content = (
    <>
      <View style={styles.value}>
        <MyImage source={entry.icon} style={styles.icon} />
        {entry.kind === 'value' && entry.eventType === EventType.Diary ? (
          <SpacedText text={entry.valueName} font={getFont('Font-12B-Black20')} />
        ) : (
          <VeltoText numberOfLines={1} maxFontSizeMultiplier={1.2} style={styles.valueName}>
            {entry.valueName}
          </VeltoText>
        )}
      </View>
      <VeltoText numberOfLines={1} style={styles.eventName}>
        {entry.eventName}
      </VeltoText>
    </>
  )
  // Entries of every kind can be deleted, boundaries as well, so this comes before the test for
  // values. The label names the entry, because the badge alone does not say what will go.
  if (mode === DetailPageMode.Delete) {
    return (
      <Touchable
        label={`${t('a11y.delete')} ${entry.eventName}, ${entry.valueName}`}
        style={styles.card}
        onPress={() => onDelete(entry)}
      >
        {content}
        <MyImage source={deleteBadge} style={[styles.badge, styles.corner]} />
      </Touchable>
    )
  }
  // Only a value has an event type to open. The card of a period or phase boundary therefore stays
  // plain in Normal and Edit, though its time can still be changed in Edit.
  if (!mode || entry.kind !== 'value') return <View style={styles.card}>{content}</View>
  return (
    <Touchable style={styles.card} onPress={() => onOpen(entry.eventType)}>
      {content}
      {mode === DetailPageMode.Edit && <MyImage source={editBadge} style={[styles.badge, styles.corner]} />}
    </Touchable>
  )
}

/**
 * The line is placed from these numbers: 78 - 6 - 20 / 2 - 1 = 61, and with its width of 2 it is
 * centred on 62, the middle of the dot and of the badge.
 */
const TIME_WIDTH = 78
const LINE_TO_CARD = 6

/**
 * The line fills the row's full height, padding included, so that rows join without gaps. The
 * first row starts it halfway down and the last ends it halfway; a single row gets both styles and
 * shows no line, just the dot.
 */
const styles = StyleSheet.create({
  list: { paddingRight: 16, paddingTop: 2, paddingBottom: 16 },
  row: { ...BaseStyles.flexRow, paddingVertical: ROW_GAP / 2 },
  line: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: TIME_WIDTH - LINE_TO_CARD - BADGE / 2 - 1,
    width: 2,
    backgroundColor: getColor('Gray-20'),
  },
  first: { top: '50%' },
  last: { bottom: '50%' },
  time: { ...BaseStyles.flexRowRight, width: TIME_WIDTH, gap: 3, paddingRight: LINE_TO_CARD },
  clock: getFont('Font-12N-Gray55'),
  dot: { width: 8, height: 8, margin: (BADGE - 8) / 2, borderRadius: 4, backgroundColor: getColor('Gray-30') },
  badge: { width: BADGE, height: BADGE },
  corner: { position: 'absolute', top: -6, right: -6 },
  card: {
    ...BaseStyles.baseBoxWhite,
    flex: 1,
    borderRadius: 12,
    paddingHorizontal: 10,
    paddingTop: 9,
    paddingBottom: 6,
  },
  value: { ...BaseStyles.flexRowLeft, gap: 8 },
  icon: { width: 28, height: 28 },
  valueName: { ...getFont('Font-12B-Black20'), flex: 1, textAlign: 'left' },
  eventName: { ...getFont('Font-10N-Gray50'), textAlign: 'right' },
})
