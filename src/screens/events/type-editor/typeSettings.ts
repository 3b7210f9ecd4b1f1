import type { EventType } from '@/domain/events/EventType'
import type { Services } from '@/framework/catalogue'

type App = Pick<Services, 'EventService' | 'MemberService'>

/** Works on the list as it is stored when the write's turn comes, so two quick switches both count. */
export function switchType(app: App, memberKey: string | undefined, type: EventType, on: boolean): Promise<void> {
  return app.MemberService.updateMemberSettings(memberKey, ({ closedEvents }) => {
    if (closedEvents.includes(type) !== on) return {}
    const others = closedEvents.filter((closed) => closed && closed !== type)
    return { closedEvents: on ? others : [...others, type] }
  })
}

/** Each group is sorted by itself when read, so it does not matter that this one moves to the end of the list. */
export function saveGroupOrder(app: App, memberKey: string | undefined, group: readonly EventType[]): Promise<unknown> {
  const others = app.EventService.getSortedEventTypes(memberKey, undefined, false).filter(
    (type) => !group.includes(type),
  )
  return app.EventService.saveSortedEventTypes(memberKey, [...others, ...group])
}
