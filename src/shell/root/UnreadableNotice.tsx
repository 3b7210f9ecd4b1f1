import { useEffect } from 'react'

import { useModuleManager, useRead } from '@/framework/store/hooks'
import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { Prompt } from '@/framework/ui/overlay/Prompt'
import { t } from '@/texts/AppI18n'

/** A table that cannot be read looks empty. She must not think that her records are lost. */
export function UnreadableNotice() {
  const { store } = useModuleManager()
  return useRead(() => store.getUnreadable().length > 0) ? <Notice /> : null
}

function Notice() {
  const [dialog, inform] = useInfoDlg()
  useEffect(() => inform(t('app.unreadableTitle'), t('app.unreadableMessage')), [inform])
  return <Prompt>{dialog}</Prompt>
}
