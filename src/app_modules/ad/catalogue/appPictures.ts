import type { KnownLang } from '@/framework/constants'
import { veltoApps } from '@/resources/generated/pictures/adTables'
import type { Picture } from '@/resources/pictures/Picture'

import type { AppKey } from './VeltoApps'

type Screens = Record<string, Picture>

/** Screenshots without words serve every language. */
type AppPictures = { iconRound: Picture; iconRoundRect: Picture } & (
  | { screens: Screens }
  | Record<'screens_zh' | 'screens_zh_TW' | 'screens_en', Screens>
)

export const appPictures: Record<AppKey, AppPictures> = veltoApps

const SCREENS_OF = { zh: 'screens_zh', 'zh-TW': 'screens_zh_TW', en: 'screens_en' } as const

export function getLocalScreens(appKey: AppKey, language: KnownLang): Picture[] {
  const pictures = appPictures[appKey]
  return Object.values('screens' in pictures ? pictures.screens : pictures[SCREENS_OF[language]])
}
