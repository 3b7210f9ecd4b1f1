import { useNavigation } from '@react-navigation/native'
import { useEffect, useEffectEvent } from 'react'

import type { Navigation } from '@/framework/navigation/pages'
import { useConfirmDlg } from '@/framework/ui/dialogs/DialogHooks'
import { Prompt } from '@/framework/ui/overlay/Prompt'
import { useTrans } from '@/texts/AppI18n'

const DELAY_MS = 300

/** Offers the import once, shortly after it is mounted. */
export function ImportTip() {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const [dialog, ask] = useConfirmDlg({
    cancelText: t('setup.imageImportNotNow'),
    confirmText: t('setup.imageImportNeeded'),
  })

  const offer = useEffectEvent(() =>
    ask(t('setup.imageImportTipTitle'), t('setup.imageImportTipMessage'), () => navigation.push('ImagePeriodImport')),
  )
  useEffect(() => {
    const timer = setTimeout(() => offer(), DELAY_MS)
    return () => clearTimeout(timer)
  }, [])

  return <Prompt>{dialog}</Prompt>
}
