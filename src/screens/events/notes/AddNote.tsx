/*
 * Shows one note opened from the list and guards its unsaved text when the page is left. The guard
 * and the page get the same `place`, so the question concerns the very draft that is being typed.
 */
import { View } from 'react-native'

import { useEditedMemberKey } from '@/engine/members/memberHooks'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useLeaveGuard } from '@/framework/navigation/useLeaveGuard'
import { BaseStyles } from '@/resources/BaseStyles'

import { NotePage } from './NotePage'
import { useNoteGuard } from './useNoteGuard'

/** One note of the list, to be changed. */
export function AddNote({ route }: ScreenProps<'AddNote'>) {
  const { dateTime, eventRecord } = route.params
  const memberKey = useEditedMemberKey(eventRecord?.memberKey)
  // `isFromList` makes `NotePage` leave out its link to the list.
  const place = { memberKey, day: dateTime, isFromList: true, record: eventRecord }
  const [question, guard] = useNoteGuard(place)
  useLeaveGuard(guard)
  return (
    <View style={BaseStyles.basePage}>
      <NotePage place={place} />
      {question}
    </View>
  )
}
