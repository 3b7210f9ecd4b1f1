/*
 * Shows the event types in swipeable pages, where each row has a switch and a handle for sorting.
 * The types are read from the store and split into pages; a switch goes through switchType and a
 * finished drag through saveGroupOrder. Both show their result at once as an optimistic value
 * inside a transition, and the stored state takes over when the write has ended. A failed write
 * therefore needs no undoing, only a notice.
 */
import { startTransition, useOptimistic, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { EventInfo } from '@/domain/events/EventInfo'
import { useEditedMemberKey } from '@/engine/members/memberHooks'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useModuleManager, useRead } from '@/framework/store/hooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { MyImage } from '@/framework/ui/image/MyImage'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { SwiperPage } from '@/framework/ui/pager/SwiperPage'
import { DraggableSortList } from '@/framework/ui/sortable/DraggableSortList'
import { SortHandle } from '@/framework/ui/sortable/SortHandle'
import { Switch } from '@/framework/ui/switch/Switch'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { getGroupPages } from '../groupPages'
import { saveGroupOrder, switchType } from './typeSettings'

const HOLD_MS = 200

/** Which event types a member is offered, and in which order. Every change is saved at once. */
export function EditEvents({ route }: ScreenProps<'EditEvents'>) {
  const { t } = useTrans()
  const memberKey = useEditedMemberKey(route.params?.memberKey)
  // Lies up here because the list inside a page has to stop the swiping of the pager around it.
  const [scrollEnabled, setScrollEnabled] = useState(true)
  // Read with the same arguments as in saveGroupOrder, so a saved group is joined with the rest of
  // the very list that is shown here.
  const types = useRead((app) => app.EventService.getSortedEventTypes(memberKey, undefined, false))
  return (
    <SwiperPage
      loadMinimal
      items={getGroupPages(t, types)}
      scrollEnabled={scrollEnabled}
      bgColor={getColor('Gray-08')}
      renderPage={({ events }) => <EditEventList {...{ events, memberKey }} onScrollEnableChange={setScrollEnabled} />}
    />
  )
}

interface EditEventListProps {
  events: readonly EventInfo[]
  memberKey: string
  onScrollEnableChange: (enabled: boolean) => void
}

/**
 * The rows of one page. The order on show is local and optimistic, while `events` stays the truth
 * to which it returns.
 */
function EditEventList({ events, memberKey, onScrollEnableChange }: EditEventListProps) {
  const { t } = useTrans()
  const app = useModuleManager().services
  const showFailure = useFailureNotice()
  // Falls back to the stored order when the new one could not be saved.
  const [shown, show] = useOptimistic(events)

  function onItemsSorted(sorted: EventInfo[], from: number, to: number) {
    // A row dropped where it was picked up changes nothing, so no write is made.
    if (from === to) return
    // The whole page in its new order, not just the moved row: saveGroupOrder puts these types
    // behind all others and would leave a missing one among those.
    const types = sorted.map(({ type }) => type)
    // An optimistic value lasts as long as its transition. Awaiting the save inside keeps the new
    // order on show until the write has settled; without the await the rows could jump back for a
    // moment.
    startTransition(async () => {
      show(sorted)
      // The failure is caught within the action, which then ends normally and lets the list return
      // to `events`.
      await saveGroupOrder(app, memberKey, types).catch(showFailure)
    })
  }

  return (
    <>
      <View style={styles.header}>
        <VeltoText style={styles.columnLabel}>{t('status.statusOnOff')}</VeltoText>
        <VeltoText style={styles.columnLabel}>{t('status.statusSort')}</VeltoText>
      </View>
      <DraggableSortList
        items={shown}
        keyExtractor={({ type }) => type}
        renderItem={(event, index) => (
          <TypeRow {...{ event, memberKey }} isFirst={index === 0} canMove={shown.length > 1} />
        )}
        onItemsSorted={onItemsSorted}
        onScrollEnableChange={onScrollEnableChange}
        contentContainerStyle={styles.card}
      />
    </>
  )
}

interface TypeRowProps {
  event: EventInfo
  memberKey: string
  isFirst: boolean
  canMove: boolean
}

/**
 * One type with its switch and handle. The first row gets no line above it, and a type that is
 * alone on its page cannot be dragged.
 */
function TypeRow({ event, memberKey, isFirst, canMove }: TypeRowProps) {
  const { t } = useTrans()
  const app = useModuleManager().services
  const showFailure = useFailureNotice()
  // The store lists the closed types, not the offered ones, so a type that is missing from the
  // list counts as on.
  const isOffered = useRead(({ EventService }) => !EventService.getClosedEventTypes(memberKey).includes(event.type))
  const [isOn, showOn] = useOptimistic(isOffered)
  const name = t(event.nameKey)

  // Passes on the wanted state rather than a toggle. Repeating it is harmless, because switchType
  // changes nothing when the type is already in that state.
  const onEventChange = (on: boolean) =>
    startTransition(async () => {
      showOn(on)
      await switchType(app, memberKey, event.type, on).catch(showFailure)
    })

  return (
    <View style={[styles.row, !isFirst && styles.ruled]}>
      <MyImage source={event.icon} style={styles.icon} />
      <VeltoText numberOfLines={2} maxFontSizeMultiplier={1.25} style={styles.name}>
        {name}
      </VeltoText>
      <View style={styles.column}>
        <Switch label={name} value={isOn} onValueChange={onEventChange} />
      </View>
      <SortHandle name={name} holdMs={HOLD_MS} enabled={canMove} style={styles.column}>
        <MyImage source={getBaseIcon('fill', 'sort-yellow-circular-white-border')} style={styles.icon} />
      </SortHandle>
    </View>
  )
}

/**
 * Shared by the labels in the header and the columns in the rows, so that each label stands over
 * its control.
 */
const COLUMN_WIDTH = 52
/**
 * The last column ends 10 from the card's edge in both places: the header has a right padding of
 * 20 / 2, while a row is set in by 20 and its columns are shifted right by 10. Changing one of
 * these alone puts the labels out of line.
 */
const INSET = 20
const card = { ...BaseStyles.baseBoxWhite, marginHorizontal: LayoutConstants.boxMargin }

const styles = StyleSheet.create({
  header: { ...card, ...BaseStyles.flexRowRight, height: 40, marginVertical: 10, paddingRight: INSET / 2 },
  columnLabel: { ...getFont('Font-12N-Gray55'), minWidth: COLUMN_WIDTH },
  card: { ...card, marginBottom: LayoutConstants.pageMarginBottom },
  row: { ...BaseStyles.flexRowLeft, height: 60, marginHorizontal: INSET },
  ruled: { borderTopWidth: 1, borderColor: getColor('Gray-15') },
  icon: { width: 20, height: 20 },
  name: { ...getFont('Font-12B-Black20'), flex: 1, marginLeft: 12, textAlign: 'left' },
  column: { ...BaseStyles.flexRowCenter, alignSelf: 'stretch', width: COLUMN_WIDTH, left: INSET / 2 },
})
