import { Gender } from '@/domain/account/profile'
import type { Translate } from '@/framework/i18n/table'
import type { TextKey } from '@/texts/AppI18n'

/** What the list dialog needs to choose a gender. */
export function getGenderChoice(t: Translate<TextKey>, stored: Gender | undefined) {
  return {
    title: t('member.selectGender'),
    data: [
      { value: Gender.Female, label: t('member.genderFemale') },
      { value: Gender.Male, label: t('member.genderMale') },
    ],
    value: stored === Gender.Male ? Gender.Male : Gender.Female,
  }
}
