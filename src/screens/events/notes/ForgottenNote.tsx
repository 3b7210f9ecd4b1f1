import { useEffect, useEffectEvent, useState } from 'react'

import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { useModuleManager, useSetting } from '@/framework/store/hooks'
import { Prompt } from '@/framework/ui/overlay/Prompt'

import { findForgottenPage, getDraft, type NotePlace } from './noteDrafts'
import { foldText } from './noteText'
import { useNoteGuard } from './useNoteGuard'

/** Enough to recognise the note by. The dialog opens without her asking, perhaps where others can see it. */
const HINT_LENGTH = 40

/** When the phone has ended the application over an unsaved note, asks on a later day what she was not asked then. */
export function ForgottenNote() {
  const app = useModuleManager().services
  const userId = useSetting('userId')
  const [forgotten] = useState(() => ({ userId, place: findForgottenPage(app) }))
  // Whoever signs in instead of her is not shown her note.
  return forgotten.place && forgotten.userId === userId ? <Question place={forgotten.place} /> : null
}

function Question({ place }: { place: NotePlace }) {
  const app = useModuleManager().services
  const [text] = useState(() => getDraft(app, place) ?? '')
  const hint = `\n\n${DateTimeUtil.getFormatDate(place.day)}\n${foldText(text, HINT_LENGTH)}`
  const [dialog, { ask }] = useNoteGuard(place, hint)
  const open = useEffectEvent(() => ask(() => {}))
  useEffect(() => open(), [])
  return <Prompt>{dialog}</Prompt>
}
