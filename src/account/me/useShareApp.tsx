import { type ReactElement, useRef } from 'react'
import type { ViewInstance } from 'react-native'

import { useLanguage } from '@/framework/i18n/I18nCore'
import { Share } from '@/framework/share/Share'
import { ShareCard } from '@/framework/share/ShareCard'
import { DeviceUtil } from '@/framework/util/DeviceUtil'
import { log } from '@/framework/util/log'
import { systemAlert } from '@/platform/system-alert'
import { getCommIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

/** Recommending the application, with a picture. */
export function useShareApp(): [card: ReactElement, onShare: () => void] {
  const { t } = useTrans()
  const language = useLanguage()
  const card = useRef<ViewInstance>(null)

  const share = (url: string) =>
    Share.share({ url, title: t('common.appShareTitle') }, t('common.shareToFriendConfirm')).catch(() =>
      log.debug('the application was not shared'),
    )

  const fail = (error: unknown) => {
    log.error('could not capture the share card', error)
    systemAlert.show(t('common.genShareImageError'), '', [{ text: t('dlg.known') }])
  }

  const onShare = () => {
    if (card.current) DeviceUtil.takeSnapshot(card.current).then(share, fail)
  }

  const element = <ShareCard ref={card} picture={getCommIcon(`share-app-${language}`)} />
  return [element, onShare]
}
