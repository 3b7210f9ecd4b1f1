import { Configure } from '@/framework/config'

/** One of the maker's applications. Its texts stand in `texts/`, its pictures in `appPictures.ts`. */
export interface SiblingApp {
  appKey: AppKey
  /** The name under which the stores list it. */
  name: string
  packageName: string
  /** In the App Store; 0 while it is not known. */
  appId: number
}

/** In the order in which they are shown until the server has ranked them. */
const ROWS = [
  { appKey: 'baby', name: 'Tessamoor 孕育', packageName: 'com.harrowdel.baby', appId: 11 },
  { appKey: 'water', name: 'Tessamoor 喝水', packageName: 'com.harrowdel.water', appId: 12 },
  { appKey: 'sleep', name: 'Tessamoor 好眠', packageName: 'com.harrowdel.sleep', appId: 13 },
  { appKey: 'pills', name: 'Tessamoor 药盒', packageName: 'com.harrowdel.pills', appId: 14 },
  { appKey: 'period', name: Configure.APP_NAME, packageName: Configure.APP_BUNDLE_ID, appId: Number(Configure.APP_ID) },
  { appKey: 'ledger', name: 'Tessamoor 记账', packageName: 'com.harrowdel.ledger', appId: 21 },
  { appKey: 'days', name: 'Tessamoor 纪念日', packageName: 'com.harrowdel.days', appId: 22 },
  { appKey: 'pantry', name: 'Tessamoor 小厨', packageName: 'com.harrowdel.pantry', appId: 23 },
  { appKey: 'plants', name: 'Tessamoor 养花', packageName: 'com.harrowdel.plants', appId: 24 },
  { appKey: 'words', name: 'Tessamoor 单词', packageName: 'com.harrowdel.words', appId: 31 },
  { appKey: 'focus', name: 'Tessamoor 专注', packageName: 'com.harrowdel.focus', appId: 32 },
  { appKey: 'reading', name: 'Tessamoor 读书', packageName: 'com.harrowdel.reading', appId: 33 },
] as const

export type AppKey = (typeof ROWS)[number]['appKey']

/** A placeholder: all but this application are invented, and no store hands out ids as low as theirs. */
export const VeltoApps: readonly SiblingApp[] = ROWS

/** What the detail page shows when it is not told. */
export const DefaultDetailApp: SiblingApp = ROWS[1]
/** Not listed while the current member is a minor. */
export const MaternalAppKey: AppKey = 'baby'
/** The only ones that the Google channel lists. */
export const GoogleChannelAppKeys: readonly AppKey[] = ['baby', 'period']

export const AppGroups = [
  { key: 'health', titleKey: 'ad.cateHealth', appKeys: ['baby', 'water', 'sleep', 'pills', 'period'] },
  { key: 'life', titleKey: 'ad.cateLife', appKeys: ['ledger', 'days', 'pantry', 'plants'] },
  { key: 'study', titleKey: 'ad.cateStudy', appKeys: ['words', 'focus', 'reading'] },
] as const satisfies readonly { key: string; titleKey: string; appKeys: readonly AppKey[] }[]

export const getVeltoApp = (appKey: unknown) => VeltoApps.find((app) => app.appKey === appKey)

export const getVeltoAppById = (appId: number | string) =>
  VeltoApps.find((app) => app.appId > 0 && app.appId === Number(appId))

export const getVeltoAppByPackageName = (packageName: string) =>
  VeltoApps.find((app) => app.packageName === packageName)
