import { getDefaultMemberSetting } from '@/domain/members/MemberSetting'
import type { MemberRecord } from '@/domain/records'
import { KnownLang } from '@/framework/constants'
import { getFixedT, t } from '@/texts/AppI18n'

const NAMELESS = 'Tessamoor'

export const getMeName = (): string => t('member.me')

const listMeNames = () => Object.values(KnownLang).map((language) => getFixedT(language)('member.me'))

/** Her own member as she may have been before she was edited: each language has its name for her. */
export function listUneditedMe(me: MemberRecord): MemberRecord[] {
  const setting = getDefaultMemberSetting()
  const blank = { ...me, avatarKey: null, avatarUri: null, members: [], setting, updateTime: 0 }
  return listMeNames().map((name) => ({ ...blank, name }))
}

/** The name "Me" follows the language for as long as she has not replaced it with one of her own. */
export function getOwnName({ name, extra }: MemberRecord): string {
  const isDefault = extra.initKey === 'me' && listMeNames().includes(name)
  return isDefault ? getMeName() : name || NAMELESS
}
