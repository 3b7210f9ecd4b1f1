import type { ReactElement } from 'react'

import { AppManifest } from '@/framework/config'
import type { GroupMenuItem } from '@/framework/ui/group-menu/MenuItem'
import { useTrans } from '@/texts/AppI18n'

import { rowIcon } from './rowIcon'
import { useDebugUpload } from './useDebugUpload'

export function useAboutRows(): [dialogs: ReactElement, rows: GroupMenuItem[]] {
  const { t } = useTrans()
  const [dialogs, onVersion] = useDebugUpload()
  return [
    dialogs,
    [
      {
        icon: rowIcon('version'),
        title: t('common.version'),
        info: AppManifest.version,
        action: onVersion,
        hideAction: true,
      },
    ],
  ]
}
