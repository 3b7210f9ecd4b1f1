import { ReviewStatus, type UserInfo } from '@/domain/account/profile'
import type { Services } from '@/framework/catalogue'
import { LoginType } from '@/framework/constants'
import { t } from '@/texts/AppI18n'

import { getSignInItems, type SignInItem } from '../signInItems'

export interface AccountRow extends SignInItem {
  /** Whose sign-in it is. Only a bound provider has one. */
  account?: string
}

/** The providers to list: those that this phone offers or that are bound. An account made by e-mail has no others. */
export function getAccountRows({ LoginService: login }: Services): AccountRow[] {
  const rows = getSignInItems()
    .filter(({ key }) => login.checkSupport(key, false))
    .map((item): AccountRow => {
      const { isLogin, userInfo } = login.getLoginInfoByType(item.key)
      return isLogin ? { ...item, account: getLoginName(item.key, userInfo, login.getUserInfo()) } : item
    })
  const email = rows.find(({ key }) => key === LoginType.Email)
  return email ? [email] : rows
}

type Profile = Pick<UserInfo, 'name' | 'nameStatus'>

/** `providerInfo` comes from the server, and may be anything. */
export function getLoginName(type: LoginType, providerInfo: unknown, profile: Profile): string {
  const field = (name: string) => {
    const value: unknown = Reflect.get(Object(providerInfo), name)
    return typeof value === 'string' ? value : ''
  }
  const names = {
    [LoginType.AppleID]: maskEmail(field('email')),
    [LoginType.Email]: maskEmail(field('email')),
    [LoginType.Google]: field('displayName'),
    [LoginType.WeChat]: field('nickname') === profile.name ? getReviewedName(profile) : '',
    [LoginType.QQ]: '',
  }
  return names[type] || t('login.bound')
}

function getReviewedName({ name, nameStatus }: Profile): string {
  if (nameStatus === ReviewStatus.Reviewing) return t('login.nicknameReviewing')
  return nameStatus === ReviewStatus.Passed ? name : ''
}

function maskEmail(address: string): string {
  const at = address.indexOf('@')
  if (at < 1) return address
  const name = Array.from(address.slice(0, at))
  return `${name[0]}****${name.at(-1)}${address.slice(at)}`
}
