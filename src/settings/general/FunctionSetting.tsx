import { useNavigation } from '@react-navigation/native'

import { KnownLang } from '@/framework/constants'
import type { Navigation } from '@/framework/navigation/pages'
import { useRead, useSetting } from '@/framework/store/hooks'
import { useSaveSetting } from '@/framework/store/useSaveSetting'
import { useListSelectDlg } from '@/framework/ui/dialogs/DialogHooks'
import { GroupMenuList, type MenuGroup } from '@/framework/ui/group-menu/GroupMenuList'
import type { GroupMenuItem } from '@/framework/ui/group-menu/MenuItem'
import { switchRow } from '@/framework/ui/group-menu/switchRow'
import { DeviceUtil } from '@/framework/util/DeviceUtil'
import { getBaseIcon, type IconKey } from '@/resources/pictures/IconRegistry'
import { type TextKey, useTrans } from '@/texts/AppI18n'

import { useCalendarLangChoice, useLanguageChoice, useWeekStartChoice } from '../choices'
import { useClearAllDataRow } from './useClearAllDataRow'
import { useSystemFontRow } from './useSystemFontRow'
import { useUnitRows } from './useUnitRows'

/** The general page of the settings screen: the choices that hold for all her members. */
export function FunctionSetting() {
  const { t, language } = useTrans()
  const navigation = useNavigation<Navigation>()
  const [listDialog, showList] = useListSelectDlg()
  const languageChoice = useLanguageChoice(showList)
  const weekStart = useWeekStartChoice(showList, 'setting')
  const calendarLang = useCalendarLangChoice(showList, 'setting.calendarLangDisplay')
  const units = useUnitRows(showList)
  const [fontDialog, systemFont] = useSystemFontRow()
  const [clearDialogs, clearAllData] = useClearAllDataRow()
  const isSyncOn = useRead((app) => app.SettingService.isSyncOn())
  const onlyMonthDay = useSwitchedSetting('onlyMonthDay')
  const showPeriodOnTime = useSwitchedSetting('showPeriodOnTime')
  const showDiscoveryBadge = useSwitchedSetting('showDiscoveryBadge')
  const hideDiscoveryTab = useSwitchedSetting('hideDiscoveryTab')

  const row = (icon: IconKey<'lineal-color'>, title: TextKey, rest?: Partial<GroupMenuItem>): GroupMenuItem => ({
    key: title,
    icon: getBaseIcon('lineal-color', icon),
    title: t(title),
    titleLines: 2,
    ...rest,
  })

  const groups: MenuGroup[] = [
    {
      key: 'global',
      title: t('setting.globalSection'),
      items: [
        row('text-letter', 'setting.setLanguage', languageChoice),
        row('color-and-image', 'setting.themeSetting', { action: () => navigation.navigate('ThemeSetting') }),
        row('cloud', 'setting.syncAndBackup', {
          info: t(isSyncOn ? 'setting.syncOn' : 'setting.syncOff'),
          action: () => navigation.navigate('SyncIndex'),
        }),
        row('password-lock', 'setting.passwordLock', { action: () => navigation.navigate('PasswordSetting') }),
        row('calendar-7-days', 'setting.weekStartDay', weekStart),
        DeviceUtil.isAndroid && systemFont,
      ],
    },
    { key: 'units', title: t('setting.unitSection'), items: units },
    {
      key: 'home',
      title: t('setting.homeSection'),
      items: [row('sort', 'setting.homeFunctionManage', { action: () => navigation.navigate('HomeTabSetting') })],
    },
    {
      key: 'calendar',
      items: [
        switchRow(row('calendar', 'setting.onlyCurrentMonth'), ...onlyMonthDay),
        language !== KnownLang.en && row('text-letter', 'setting.calendarLangDisplay', calendarLang),
      ],
    },
    {
      key: 'stats',
      title: t('setting.statsSection'),
      items: [switchRow(row('message-yellow', 'setting.showPeriodOnTime'), ...showPeriodOnTime)],
    },
    {
      key: 'discovery',
      title: t('setting.discoverySection'),
      items: [
        switchRow(row('message-blue', 'setting.showDiscoveryBadge'), ...showDiscoveryBadge),
        switchRow(row('delete', 'setting.hideDiscoveryTab'), ...hideDiscoveryTab),
      ],
    },
    { key: 'data', title: t('setting.dataSection'), items: [clearAllData] },
  ]

  return (
    <>
      <GroupMenuList groups={groups} />
      {listDialog}
      {fontDialog}
      {clearDialogs}
    </>
  )
}

function useSwitchedSetting(key: 'onlyMonthDay' | 'showPeriodOnTime' | 'showDiscoveryBadge' | 'hideDiscoveryTab') {
  return [useSetting(key), useSaveSetting(key)] as const
}
