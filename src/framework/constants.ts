/** Owner of device-wide records. */
export const GlobalUserId = -1
/** The anonymous local user, before any sign-in. */
export const DefaultUserId = 0

export const MainModuleName = 'app'

export const RecordStatus = { Deleted: 0, Normal: 1, TotalRemoved: 2 } as const
export type RecordStatus = (typeof RecordStatus)[keyof typeof RecordStatus]

/** The values of "globalLoading". The root's spinner ends by itself after a while, except with `WaitForever`. */
export const GlobalLoadingType = {
  Loading: true,
  Loaded: false,
  WaitLong: 'waitLong',
  WaitForever: 'waitForever',
} as const
export type GlobalLoadingType = (typeof GlobalLoadingType)[keyof typeof GlobalLoadingType]

export const LoginType = { AppleID: 'apple', WeChat: 'wechat', QQ: 'qq', Google: 'google', Email: 'email' } as const
export type LoginType = (typeof LoginType)[keyof typeof LoginType]

export const GlobalFontSize = { L: 'L', M: 'M', S: 'S' } as const
export type GlobalFontSize = (typeof GlobalFontSize)[keyof typeof GlobalFontSize]

/** The languages with texts. The member names are the columns of the text tables. */
export const KnownLang = { zh: 'zh', zh_TW: 'zh-TW', en: 'en' } as const
export type KnownLang = (typeof KnownLang)[keyof typeof KnownLang]

export const LangType = { System: 'system', Zh: 'zh', ZhTW: 'zh-TW', En: 'en' } as const
export type LangType = (typeof LangType)[keyof typeof LangType]
