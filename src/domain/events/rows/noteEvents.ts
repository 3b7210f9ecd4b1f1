import { defineEvent } from '../EventInfo'
import { EventType } from '../EventType'

export const noteEvents = [
  defineEvent({ type: EventType.Diary, nameKey: 'types.diary', kind: 'one', folder: 'diary', statColor: '#FF6699' }),
]
