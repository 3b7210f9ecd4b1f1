import { useNavigation } from '@react-navigation/native'
import { useEffect, useEffectEvent } from 'react'

import { AppManifest } from '@/framework/config'
import type { Navigation } from '@/framework/navigation/pages'
import { useService } from '@/framework/store/hooks'
import { useConfirmDlg } from '@/framework/ui/dialogs/DialogHooks'
import { Prompt } from '@/framework/ui/overlay/Prompt'
import { log } from '@/framework/util/log'
import { useTrans } from '@/texts/AppI18n'

import { PrivacyPageKey } from './legalPages'

const { privacyVersion } = AppManifest

/** Tells her at each start that the privacy policy has changed, until she has read it or asks not to be told again. */
export function PrivacyNotice() {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const settings = useService('SettingService')
  const [dialog, confirm] = useConfirmDlg({ cancelText: t('home.nextTimeView'), ignoreText: t('home.noMorePrompt') })

  const noteSeen = () =>
    log.guard('noting the privacy version', () =>
      settings.updateSetting('scAcceptState', (state) => ({ ...state, privacyVersion })),
    )

  const read = () => {
    navigation.navigate('PrivacyPolicy', { pageKey: PrivacyPageKey.PrivacyPolicy })
    noteSeen()
  }

  const checkPrivacyPolicyUpdate = useEffectEvent(() => {
    const seen = settings.getSetting('scAcceptState')?.privacyVersion
    if (!seen) return noteSeen()
    if (seen === privacyVersion) return
    confirm(t('home.privacyUpdateTitle'), t('home.privacyUpdateMsg'), read, undefined, noteSeen)
  })
  useEffect(() => checkPrivacyPolicyUpdate(), [])

  return <Prompt>{dialog}</Prompt>
}
