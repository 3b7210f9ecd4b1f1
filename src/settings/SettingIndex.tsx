/*
 * Holds the three settings pages in one swiping pager and opens the page that the route asks for.
 * The first request goes in as `initKey`; later ones, made while the screen is open, reach the
 * pager through its handle.
 */
import { useEffect, useRef, useState } from 'react'

import type { ScreenProps } from '@/framework/navigation/pages'
import { SwiperPage, type SwiperPageHandle } from '@/framework/ui/pager/SwiperPage'
import { RecordSetting } from '@/members'
import { NewNotifySetting } from '@/reminders'
import { useTrans } from '@/texts/AppI18n'

import { FunctionSetting } from './general/FunctionSetting'

/** Her members, the general choices and the reminders, side by side. */
export function SettingIndex({ route }: ScreenProps<'SettingIndex'>) {
  const { t } = useTrans()
  // The record settings can switch swiping off and on through this state.
  const [scrollEnabled, setScrollEnabled] = useState(true)
  // The keys are what `tabKey` must name: 'GeneralSetting' is the record settings page,
  // 'FunctionSetting' the general one.
  const pages = [
    { key: 'GeneralSetting', name: t('setting.recordSettings') },
    { key: 'FunctionSetting', name: t('setting.generalSettings') },
    { key: 'NotifySetting', name: t('setting.notifySettings') },
  ] as const

  const pager = useRef<SwiperPageHandle<(typeof pages)[number]['key']>>(null)

  // Every navigation to the open screen brings new parameters, also one that asks for the same page again.
  const { params } = route
  // Starts with the first parameters, so the effect doesn't select again what `initKey` has
  // already opened. The comparison is by identity, not by content.
  const seenParams = useRef(params)
  useEffect(() => {
    if (params?.tabKey && params !== seenParams.current) pager.current?.selectKey(params.tabKey)
    seenParams.current = params
  }, [params])

  return (
    <SwiperPage
      ref={pager}
      items={pages}
      initKey={params?.tabKey}
      scrollEnabled={scrollEnabled}
      renderPage={({ key }, { selected }) => {
        if (key === 'GeneralSetting') return <RecordSetting onScrollEnableChange={setScrollEnabled} />
        return key === 'FunctionSetting' ? <FunctionSetting /> : <NewNotifySetting selected={selected} />
      }}
    />
  )
}
