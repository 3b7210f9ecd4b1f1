import { View } from 'react-native'

import type { ScreenProps } from '@/framework/navigation/pages'
import { useLeaveGuard } from '@/framework/navigation/useLeaveGuard'
import { BaseStyles } from '@/resources/BaseStyles'

import { NotePage } from './NotePage'
import { useNoteGuard } from './useNoteGuard'

/** One note of the list, to be changed. */
export function AddNote({ route }: ScreenProps<'AddNote'>) {
  const { dateTime, eventRecord } = route.params
  const place = { day: dateTime, isFromList: true }
  const [question, guard] = useNoteGuard(place)
  useLeaveGuard(guard)
  return (
    <View style={BaseStyles.basePage}>
      <NotePage place={place} fallback={eventRecord} />
      {question}
    </View>
  )
}
