import { type ReactElement, useRef } from 'react'
import type { ViewInstance } from 'react-native'

import { useLanguage } from '@/framework/i18n/I18nCore'
import { Share } from '@/framework/share/Share'
import { ShareCard } from '@/framework/share/ShareCard'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { DeviceUtil } from '@/framework/util/DeviceUtil'
import { log } from '@/framework/util/log'
import { getCommIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

/** Recommending the application, with a picture. */
export function useShareApp(): [card: ReactElement, onShare: () => void] {
  const { t } = useTrans()
  const language = useLanguage()
  const card = useRef<ViewInstance>(null)
  const showFailure = useFailureNotice()

  const share = (url: string) =>
    Share.share({ url, title: t('common.appShareTitle') }, t('common.shareToFriendConfirm')).catch(() =>
      log.debug('the application was not shared'),
    )

  const fail = (error: unknown) => showFailure(error, t('common.genShareImageError'))

  const onShare = () => {
    if (card.current) DeviceUtil.takeSnapshot(card.current).then(share, fail)
  }

  const element = <ShareCard ref={card} picture={getCommIcon(`share-app-${language}`)} />
  return [element, onShare]
}
