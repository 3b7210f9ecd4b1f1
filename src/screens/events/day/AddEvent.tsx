/*
 * Draws the screen that logs one day for one member, and joins the parts that write to that day.
 * Day, member, dialogs and guards are held here, above the pager, so they outlast a change of tab,
 * and a page gets them as plain props. On leaving, two guards are consulted: one for an unsaved
 * note, one for a period that may have begun. Without a single page to show, an empty row that
 * leads to the event settings takes the place of the pager.
 */
import { useEffect, useState } from 'react'
import { Keyboard, StyleSheet, View } from 'react-native'

import { getGroupByEvent } from '@/domain/events/eventCatalogue'
import { EventGroup, EventType } from '@/domain/events/EventType'
import { useEventTypes } from '@/engine/events/eventHooks'
import { useEditedMemberKey } from '@/engine/members/memberHooks'
import type { Navigation, ScreenProps } from '@/framework/navigation/pages'
import { useLeaveGuard } from '@/framework/navigation/useLeaveGuard'
import { EmptyRow } from '@/framework/ui/empty/EmptyRow'
import { HeaderButton } from '@/framework/ui/header/HeaderBar'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { SwiperPage } from '@/framework/ui/pager/SwiperPage'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon, getIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { getGroupPages } from '../groupPages'
import { EventList } from '../items/EventList'
import { NotePage } from '../notes/NotePage'
import { useNoteGuard } from '../notes/useNoteGuard'
import { useCustomNames } from './useCustomNames'
import { usePeriodGuess } from './usePeriodGuess'

/** Logs one day of the member who is current when it opens: a tab for each group of event types. */
export function AddEvent({ navigation, route }: ScreenProps<'AddEvent'>) {
  const { t } = useTrans()
  const { screenHeight } = useLayout()
  const initEventType = route.params?.eventType ?? EventType.None
  // Passed uncalled, so React runs it for the first render only. A screen left open past midnight
  // goes on logging to the day on which it was opened.
  const [openedAt] = useState(Date.now)
  // With `||` a `dateTime` of 0 falls back to the opening time too, not only a missing one.
  const day = route.params?.dateTime || openedAt
  // Where the catalogue knows no group for the type, the Status tab comes first.
  const [tab, setTab] = useState<EventGroup>(getGroupByEvent(initEventType)?.type ?? EventGroup.Status)
  const memberKey = useEditedMemberKey()
  const pages = getGroupPages(t, useEventTypes(undefined, memberKey))

  const [nameDialogs, customNames] = useCustomNames()
  // The guard belongs to the screen, not to the tab: she can switch the diary off while a note is unsaved.
  const [noteQuestion, noteGuard] = useNoteGuard({ memberKey, day })
  const [guessQuestions, periodGuess] = usePeriodGuess(day, memberKey)
  // Both guards ask through dialogs, so `noteQuestion` and `guessQuestions` must stay mounted
  // below even when there are no pages.
  useLeaveGuard(noteGuard, periodGuess)

  // In a layout effect, it would draw the whole stack anew in the frame that brings the pages.
  useEffect(
    () => navigation.setOptions({ headerRight: () => <HeaderActions {...{ navigation, memberKey }} /> }),
    [navigation, memberKey],
  )

  // `tab` does not steer the pager while it is mounted under the same key; it remembers where she
  // is for the next time the pager is built.
  const onTabChange = (group: EventGroup) => {
    Keyboard.dismiss()
    setTab(group)
  }

  // The pager's key is made of the keys of its pages: groups a, b and c give "a,b,c". When a group
  // comes or goes, the pager is therefore mounted anew and starts from `tab`; a change of types
  // within a group leaves the key, and the pager, as they are.
  return (
    <View style={BaseStyles.basePage}>
      {pages.length === 0 ? (
        <EmptyRow
          containerHeight={screenHeight - 100}
          msg={t('event.allEventsDisabledMsg')}
          msgStyle={styles.allOff}
          onPress={() => navigation.navigate('EditEvents', { memberKey })}
        />
      ) : (
        <SwiperPage
          key={pages.map(({ key }) => key).join()}
          items={pages}
          initKey={tab}
          bgColor={getColor('Gray-08')}
          onSelectKeyChange={onTabChange}
          renderPage={({ key, events }) =>
            key === EventGroup.Note ? (
              <NotePage place={{ memberKey, day }} />
            ) : (
              <EventList {...{ memberKey, day, events, initEventType, customNames }} />
            )
          }
        />
      )}
      {nameDialogs}
      {noteQuestion}
      {guessQuestions}
    </View>
  )
}

/**
 * Drawn by the navigator's header and not inside the view above, so it gets what it needs as
 * props, and the effect has to set it again when one of them changes.
 */
function HeaderActions({ navigation, memberKey }: { navigation: Pick<Navigation, 'navigate'>; memberKey: string }) {
  const { t } = useTrans()
  return (
    <>
      <HeaderButton
        icon={getIcon('flag-dark')}
        label={t('titles.themeSettingTitle')}
        onPress={() => navigation.navigate('ThemeSetting', { initKey: 'content' })}
      />
      <HeaderButton
        icon={getBaseIcon('lineal-black', 'config')}
        label={t('titles.editEventsTitle')}
        onPress={() => navigation.navigate('EditEvents', { memberKey })}
      />
    </>
  )
}

const styles = StyleSheet.create({
  allOff: { ...getFont('Font-12N-Gray50'), lineHeight: 22 },
})
