import { LoginType } from '@/framework/constants'
import { getBaseIcon, type IconKey } from '@/resources/pictures/IconRegistry'
import type { Picture } from '@/resources/pictures/Picture'
import { t } from '@/texts/AppI18n'

/** A way of signing in, as the screens show it. */
export interface SignInItem {
  key: LoginType
  name: string
  icon: Picture
  /** For the button, whose colour is `bgColor`. */
  iconWhite: Picture
  bgColor: string
}

type Mark = IconKey<'third-part'>

function item(key: LoginType, name: string, icon: Mark, iconWhite: Mark, bgColor: string): SignInItem {
  return { key, name, icon: getBaseIcon('third-part', icon), iconWhite: getBaseIcon('third-part', iconWhite), bgColor }
}

/** Every provider, offered or not. The names follow the language, so a component reads them within `useRead`. */
export const getSignInItems = (): SignInItem[] => [
  item(LoginType.AppleID, 'Apple', 'apple', 'apple-white', '#303744'),
  item(LoginType.WeChat, t('login.wechat'), 'wechat-green-circular', 'wechat-white', '#4EAC5B'),
  item(LoginType.QQ, 'QQ', 'qq', 'qq-white', '#34589F'),
  item(LoginType.Google, 'Google', 'google', 'google', '#303744'),
  item(LoginType.Email, t('login.email'), 'gmail', 'gmail', '#F56895'),
]
