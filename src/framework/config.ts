import release from './release.json'

export const AppManifest = {
  name: 'Tessamoor',
  displayName: 'Tessamoor',
  version: release.version,
  /** Raising it presents the privacy policy again. */
  privacyVersion: '2.0.0',
} as const

// The settings are those of `.env.example`. The bundler replaces each `process.env.EXPO_PUBLIC_…` with its value, and
// only when it is written out in full.
const APP_ID = process.env.EXPO_PUBLIC_APP_ID ?? ''
const WEIBO_USER_ID = process.env.EXPO_PUBLIC_WEIBO_USER_ID ?? ''
const XHS_USER_ID = process.env.EXPO_PUBLIC_XHS_USER_ID ?? ''
const APP_BUNDLE_ID = 'com.harrowdel.tessamoor'

/** The constants of the deployment. One whose setting is missing is an empty text, and so are the links built on it. */
export const Configure = {
  APP_NAME: AppManifest.displayName,
  APP_ID,
  APP_BUNDLE_ID,
  /** Without a setting, the server that the browser build came from. */
  SERVER_BASE_URL: process.env.EXPO_PUBLIC_SERVER_BASE_URL || '/api/tessamoor/',
  REQUEST_SIGN_KEY: process.env.EXPO_PUBLIC_REQUEST_SIGN_KEY ?? '',
  WECHAT_APPID: process.env.EXPO_PUBLIC_WECHAT_APPID ?? '',
  UNIVERSAL_LINK: process.env.EXPO_PUBLIC_UNIVERSAL_LINK ?? '',
  APP_STORE_HOST: 'itunes.apple.com',
  URL_STORE_APP: APP_ID && `https://apps.apple.com/app/id${APP_ID}`,
  URL_STORE_COMMENT: APP_ID && `https://apps.apple.com/app/id${APP_ID}?see-all=reviews`,
  URL_STORE_COMMENT_11: APP_ID && `https://apps.apple.com/app/id${APP_ID}?action=write-review`,
  URL_ANDROID_MARKET: `market://details?id=${APP_BUNDLE_ID}`,
  FEEDBACK_EMAIL: process.env.EXPO_PUBLIC_FEEDBACK_EMAIL || 'feedback@example.com',
  WEIBO_USER_NAME: process.env.EXPO_PUBLIC_WEIBO_USER_NAME || AppManifest.displayName,
  URL_WEIBO_USER: WEIBO_USER_ID && `sinaweibo://userinfo?uid=${WEIBO_USER_ID}`,
  URL_WEIBO_INTERNATIONAL: WEIBO_USER_ID && `weibointernational://userinfo?uid=${WEIBO_USER_ID}`,
  XHS_USER_ID,
  URL_XHS_USER: XHS_USER_ID && `xhsdiscover://user/${XHS_USER_ID}`,
  APP_ICP_NO: process.env.EXPO_PUBLIC_APP_ICP_NO ?? '',
  ICP_FILE_URL: process.env.EXPO_PUBLIC_ICP_FILE_URL ?? '',
} as const

/** What every module and service is told at its start. */
export class AppConfig {
  readonly baseUrl: string = 'http://127.0.0.1:6666/api'
  readonly requestSignKey: string | undefined = undefined
  readonly appName: string = 'VeltoApp'
  readonly version: string = '1.0.0'
  readonly wechatAppId: string = ''
  readonly universalLink: string = ''
  readonly packageName: string = ''
  readonly appId: string = ''

  constructor(given: Partial<AppConfig> = {}) {
    Object.assign(this, given)
  }
}

/** The configuration of this build. */
export function createAppConfig(): AppConfig {
  return new AppConfig({
    baseUrl: Configure.SERVER_BASE_URL,
    requestSignKey: Configure.REQUEST_SIGN_KEY,
    appName: Configure.APP_NAME,
    version: AppManifest.version,
    wechatAppId: Configure.WECHAT_APPID,
    universalLink: Configure.UNIVERSAL_LINK,
    packageName: Configure.APP_BUNDLE_ID,
    appId: Configure.APP_ID,
  })
}
