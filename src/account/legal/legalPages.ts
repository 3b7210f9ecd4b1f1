import { KnownLang } from '@/framework/constants'

/** Each is also the name of the page's title in the text group "policy". */
export const PrivacyPageKey = {
  ServiceContract: 'serviceContract',
  PrivacyPolicy: 'privacyPolicy',
  PersonalInfoList: 'personalInfoList',
  SDKShareList: 'sdkShareList',
  ChildrenPolicy: 'childrenPolicy',
} as const
export type PrivacyPageKey = (typeof PrivacyPageKey)[keyof typeof PrivacyPageKey]

const FILES: Record<PrivacyPageKey, string> = {
  serviceContract: 'service_agreement.html',
  privacyPolicy: 'privacy.html',
  personalInfoList: 'personal_info_list.html',
  sdkShareList: 'personal_info_shared_with_3rd_part.html',
  childrenPolicy: 'children_info_protect.html',
}

/** The page's file in `public/privacy/`. Only the privacy policy has an English one of its own. */
export function getPageFile(key: PrivacyPageKey, language: KnownLang): string {
  return key === PrivacyPageKey.PrivacyPolicy && language === KnownLang.en ? 'privacy_en.html' : FILES[key]
}

/** A key that names no page shows the privacy policy. */
export const toPageKey = (key?: string): PrivacyPageKey =>
  Object.values(PrivacyPageKey).find((known) => known === key) ?? PrivacyPageKey.PrivacyPolicy
