/*
 * Lists one member's diary events that hold a value and lets her search, unfold and edit them. The
 * search bar hands its text to doSearch, which stores it trimmed and replaces the set of unfolded
 * notes; the next render filters the list by the stored text. Toggling an entry touches only that
 * set, while editing leads on to the AddNote page.
 */
import { useState } from 'react'
import { FlatList, Keyboard, View } from 'react-native'

import { EventType } from '@/domain/events/EventType'
import type { DayEventRecord } from '@/domain/records'
import { isEventHasValue } from '@/engine/events/eventValues'
import { useEditedMemberKey, useIsMemberWritable } from '@/engine/members/memberHooks'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useRead } from '@/framework/store/hooks'
import { EmptyRow } from '@/framework/ui/empty/EmptyRow'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import { pageStyles } from '../pageStyles'
import { NoteEntry } from './NoteEntry'
import { FOLD_LENGTH, getNoteText } from './noteText'
import { SearchBar } from './SearchBar'

/** Every note of a member, the newest first. */
export function Notes({ navigation, route }: ScreenProps<'Notes'>) {
  const { t } = useTrans()
  const { screenHeight } = useLayout()
  const memberKey = useEditedMemberKey(route.params?.memberKey)
  const [searchText, setSearchText] = useState('')
  const [opened, setOpened] = useState<ReadonlySet<number>>(new Set())
  // The filter makes a new array, so the in-place reverse cannot disturb a list that the service
  // may still hold.
  const notes = useRead((app) =>
    app.EventService.getMemberEvents(memberKey, [EventType.Diary]).filter(isEventHasValue).reverse(),
  )

  const isWritable = useIsMemberWritable(memberKey)

  // An empty search matches every note, since every string includes the empty one, so the same
  // call also serves the unsearched list.
  const find = (search: string) => notes.filter((note) => getNoteText(note).includes(search))

  function doSearch(text: string) {
    const search = text.trim()
    // The match may lie in the folded part of a note.
    const unfolded = search ? find(search).filter((note) => getNoteText(note).length > FOLD_LENGTH) : []
    setSearchText(search)
    // The set is replaced, not extended: notes opened by hand fold again at each search, and
    // clearing the search folds all of them.
    setOpened(new Set(unfolded.map(({ id }) => id)))
  }

  // Works on a copy, because React skips the render when it is given the same Set again. The
  // delete returns false when the id was absent, which is the case in which the note has to be
  // opened.
  function toggleItem({ id }: DayEventRecord) {
    const next = new Set(opened)
    if (!next.delete(id)) next.add(id)
    setOpened(next)
  }

  function onEdit(eventRecord: DayEventRecord) {
    Keyboard.dismiss()
    // The record goes along with the day, because one day can hold two notes and the date alone
    // would not tell which was chosen.
    navigation.navigate('AddNote', { dateTime: DateTimeUtil.parseDateStr(eventRecord.eventDate), eventRecord })
  }

  return (
    <View style={BaseStyles.basePage}>
      <SearchBar onSearch={doSearch} />
      <FlatList
        // A new search begins at the top of the list.
        key={searchText}
        data={find(searchText)}
        keyExtractor={({ recordKey }) => recordKey}
        renderItem={({ item }) => (
          <NoteEntry
            record={item}
            isOpen={opened.has(item.id)}
            searchText={searchText}
            onToggle={toggleItem}
            onEdit={isWritable ? onEdit : undefined}
          />
        )}
        ListEmptyComponent={
          <EmptyRow
            containerHeight={screenHeight - 100}
            msgStyle={getFont('Font-12N-Gray50')}
            msg={searchText ? t('event.noNotesWithSearch', { searchText }) : t('event.noNotes')}
          />
        }
        // The list's own batches are not built in the background, so each has to fit into a frame.
        initialNumToRender={8}
        maxToRenderPerBatch={3}
        windowSize={7}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
        contentContainerStyle={pageStyles.column}
      />
    </View>
  )
}
