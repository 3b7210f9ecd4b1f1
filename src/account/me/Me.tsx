import { useNavigation } from '@react-navigation/native'
import { ScrollView, StyleSheet, View } from 'react-native'

import type { Navigation } from '@/framework/navigation/pages'
import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { GroupMenu } from '@/framework/ui/group-menu/GroupMenu'
import type { GroupMenuItem } from '@/framework/ui/group-menu/MenuItem'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import type { TabScreenProps } from '@/framework/ui/tab-bar/TabEntry'
import { DeviceUtil } from '@/framework/util/DeviceUtil'
import { BaseStyles } from '@/resources/BaseStyles'
import { useTrans } from '@/texts/AppI18n'

import { useReviewCheck } from '../screen/useReviewCheck'
import { MeHeader } from './MeHeader'
import { rowIcon } from './rowIcon'
import { useAboutRows } from './useAboutRows'
import { useLegalRows } from './useLegalRows'
import { useShareApp } from './useShareApp'

/** The Me tab: who she is, the way to the settings, and all about the application itself. */
export function Me({ selected, tabBarHeight }: TabScreenProps) {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const [notice, tell] = useInfoDlg()
  const [shareCard, onShare] = useShareApp()
  const [aboutDialogs, aboutRows] = useAboutRows()
  const legalRows = useLegalRows()
  useReviewCheck(selected)

  const widgetTip = t(DeviceUtil.isIOS ? 'me.widgetSettingsTipIOS' : 'me.widgetSettingsTipAndroid')

  const groups: GroupMenuItem[][] = [
    [
      {
        icon: rowIcon('config'),
        title: t('titles.settings'),
        info: t('me.settingsInfo'),
        action: () => navigation.navigate('SettingIndex'),
      },
      {
        icon: rowIcon('widget'),
        title: t('titles.widgetSettings'),
        action: () => tell(t('dlg.kindReminder'), widgetTip),
      },
    ],
    [{ icon: rowIcon('share'), title: t('common.shareToFriend'), action: onShare }],
    ...(legalRows.length === 1 ? [[...aboutRows, ...legalRows]] : [aboutRows, legalRows]),
  ]

  return (
    <View style={BaseStyles.basePage}>
      {shareCard}
      <MeHeader />
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={{ paddingBottom: tabBarHeight + 12 }}>
        {groups.map((items, index) => (
          <GroupMenu key={index} items={items} style={styles.card} />
        ))}
      </ScrollView>
      {notice}
      {aboutDialogs}
    </View>
  )
}

const styles = StyleSheet.create({
  card: { marginTop: 12, marginHorizontal: LayoutConstants.boxMargin, paddingHorizontal: 20 },
})
