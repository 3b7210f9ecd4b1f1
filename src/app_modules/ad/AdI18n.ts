import { sharedGroups } from '@/framework/i18n/FrameworkI18n'
import { createContext } from '@/framework/i18n/I18nCore'
import type { TextGroup } from '@/framework/i18n/table'

import { healthTexts } from './catalogue/texts/health'
import { lifeTexts } from './catalogue/texts/life'
import { studyTexts } from './catalogue/texts/study'

const ad = {
  veltoApps: { zh: 'Velto系列', zh_TW: 'Velto系列', en: 'Velto Series' },
  appStore: { zh: '应用商店', zh_TW: '應用商店', en: 'App Store' },
  searchApp: {
    zh: '请移步应用商店搜索 "{{appName}}"',
    zh_TW: '請移步應用商店搜索 "{{appName}}"',
    en: 'Please search "{{appName}}" in the App Store',
  },
  quorvanesApps: { zh: '小Velto的App们', zh_TW: '小Velto的App們', en: 'Quorvane Apps' },
  goDownload: { zh: '去应用商店下载', zh_TW: '去應用商店下載', en: 'Download in App Store' },
  swipeTips: {
    zh: '（ ▲ 可左右滑动，点击可看大图 ）',
    zh_TW: '（ ▲ 可左右滑動，點擊可看大圖 ）',
    en: '(▲ Swipe left and right, click to view large image)',
  },
  cateHealth: { zh: '健康工具', zh_TW: '健康工具', en: 'Health' },
  cateLife: { zh: '生活工具', zh_TW: '生活工具', en: 'Life' },
  cateStudy: { zh: '学习工具', zh_TW: '學習工具', en: 'Study' },
  screenshot: { zh: '第{{number}}张截图', zh_TW: '第{{number}}張截圖', en: 'Screenshot {{number}}' },
  ...healthTexts,
  ...lifeTexts,
  ...studyTexts,
} satisfies TextGroup

/** The namespace "ad". */
export const { useTrans, getFixedT } = createContext({ ...sharedGroups, ad })
