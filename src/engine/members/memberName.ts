import type { MemberRecord } from '@/domain/records'
import { KnownLang } from '@/framework/constants'
import { getFixedT, t } from '@/texts/AppI18n'

const NAMELESS = 'Tessamoor'

export const getMeName = (): string => t('member.me')

/** The name "Me" follows the language for as long as she has not replaced it with one of her own. */
export function getOwnName({ name, extra }: MemberRecord): string {
  const isDefault =
    extra.initKey === 'me' && Object.values(KnownLang).some((language) => getFixedT(language)('member.me') === name)
  return isDefault ? getMeName() : name || NAMELESS
}
