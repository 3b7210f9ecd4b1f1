import { useEffect, useEffectEvent } from 'react'

import { useModuleManager, useRead } from '@/framework/store/hooks'
import { useSaveSetting } from '@/framework/store/useSaveSetting'
import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { Prompt } from '@/framework/ui/overlay/Prompt'
import { t } from '@/texts/AppI18n'

/**
 * What cannot be read looks as if it had never been recorded. For as long as a whole table is missing she is told at each
 * start, because she cannot change anything in it either. Of single records she is told once.
 */
export function UnreadableNotice() {
  const { store } = useModuleManager()
  const hasUnreadable = useRead(() => store.getUnreadable().length > 0)
  const leftOut = useRead(({ SettingService: settings }) =>
    settings.isDataLoaded() && store.countLeftOut() > settings.getSetting('toldOfLeftOut') ? store.countLeftOut() : 0,
  )
  if (hasUnreadable) return <Notice message={t('app.unreadableMessage')} />
  return leftOut > 0 && <LeftOutNotice count={leftOut} />
}

function LeftOutNotice({ count }: { count: number }) {
  const saveTold = useSaveSetting('toldOfLeftOut')
  return <Notice message={t('app.leftOutMessage')} onRead={() => saveTold(count)} />
}

function Notice({ message, onRead }: { message: string; onRead?: () => void }) {
  const [dialog, inform] = useInfoDlg({ onHidden: onRead })
  const show = useEffectEvent(() => inform(t('app.unreadableTitle'), message))
  useEffect(() => show(), [])
  return <Prompt>{dialog}</Prompt>
}
