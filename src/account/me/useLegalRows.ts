import { useNavigation } from '@react-navigation/native'

import { KnownLang } from '@/framework/constants'
import { useLanguage } from '@/framework/i18n/I18nCore'
import type { Navigation } from '@/framework/navigation/pages'
import type { GroupMenuItem } from '@/framework/ui/group-menu/MenuItem'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { useTrans } from '@/texts/AppI18n'

import { PrivacyPageKey } from '../legal/legalPages'
import { type MenuIcon, menuRow } from './menuRow'

/** A row for each legal page. In English there is only the privacy policy. */
export function useLegalRows(): GroupMenuItem[] {
  const { t } = useTrans()
  const language = useLanguage()
  const { screenWidth } = useLayout()
  const navigation = useNavigation<Navigation>()

  const row = (pageKey: PrivacyPageKey, icon: MenuIcon) =>
    menuRow(icon, t(`policy.${pageKey}`), () => navigation.navigate('PrivacyPolicy', { pageKey }), { titleLines: 2 })

  const privacyPolicy = row(PrivacyPageKey.PrivacyPolicy, 'policy')
  if (language === KnownLang.en) return [privacyPolicy]
  return [
    row(PrivacyPageKey.ServiceContract, 'service'),
    privacyPolicy,
    row(PrivacyPageKey.ChildrenPolicy, 'children-protect'),
    row(PrivacyPageKey.PersonalInfoList, 'personal-info-collection'),
    {
      ...row(PrivacyPageKey.SDKShareList, 'exchange-horizontal'),
      titleStyle: { fontSize: screenWidth < 393 ? 11 : 13 },
    },
  ]
}
