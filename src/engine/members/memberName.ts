import type { MemberRecord } from '@/domain/records'
import { KnownLang } from '@/framework/constants'
import { getFixedT, t } from '@/texts/AppI18n'

const NAMELESS = 'Tessamoor'

export const getMeName = (): string => t('member.me')

export const listMeNames = () => Object.values(KnownLang).map((language) => getFixedT(language)('member.me'))

/** The name "Me" follows the language for as long as she has not replaced it with one of her own. */
export function getOwnName({ name, extra }: MemberRecord): string {
  const isDefault = extra.initKey === 'me' && listMeNames().includes(name)
  return isDefault ? getMeName() : name || NAMELESS
}
