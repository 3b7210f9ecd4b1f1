import { useState } from 'react'

import { getHomeTabs, type HomeTab, type HomeTabKey } from '@/domain/home/homeTabs'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { useRead, useToday } from '@/framework/store/hooks'

const getOpeningKey = (tabs: readonly HomeTab[]) => (tabs.find(({ sel }) => sel) ?? tabs[0])?.key ?? 'calendar'

/** The two things that all parts of the Home tab share: the selected home tab and the selected day. */
export function useHomeSelection() {
  const tabs = useRead((app) => getHomeTabs(app.SettingService.getSetting('homeTabFilter')))
  const today = useToday()
  const [tabKey, setTabKey] = useState(getOpeningKey(tabs))
  const [dateTime, setDateTime] = useState(Date.now)
  const [knownToday, setKnownToday] = useState(today)

  if (!tabs.some(({ key }) => key === tabKey)) setTabKey(getOpeningKey(tabs))

  // Also after days in the background: what she logs next must not land on the day that was today then.
  if (today !== knownToday) {
    setKnownToday(today)
    if (DateTimeUtil.isSameDay(dateTime, knownToday)) setDateTime(Date.now)
  }

  function selectDay(time: number) {
    setDateTime((selected) => (DateTimeUtil.isSameDay(selected, time) ? selected : time))
  }

  function selectTab(key: HomeTabKey) {
    if (key === tabKey) return
    setTabKey(key)
    setDateTime(Date.now)
  }

  return { tabs, tabKey, selectTab, dateTime, selectDay, isToday: DateTimeUtil.isSameDay(dateTime, today) }
}
