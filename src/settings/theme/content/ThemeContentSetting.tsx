import { CardList } from '../parts/Card'
import { DateNumberCard } from './DateNumberCard'
import { FocusEventsCard } from './FocusEventsCard'
import { MemberStrip } from './MemberStrip'
import { ModeCard } from './ModeCard'

interface ThemeContentSettingProps {
  memberKey: string
  onMemberChange: (memberKey: string) => void
}

/** What the calendar shows for one member. Unlike the theme, all of it is kept in that member's own setting. */
export function ThemeContentSetting({ memberKey, onMemberChange }: ThemeContentSettingProps) {
  return (
    <CardList>
      <MemberStrip memberKey={memberKey} onSelect={onMemberChange} />
      <ModeCard memberKey={memberKey} />
      <FocusEventsCard memberKey={memberKey} />
      <DateNumberCard memberKey={memberKey} />
    </CardList>
  )
}
