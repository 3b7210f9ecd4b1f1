import { useNavigation } from '@react-navigation/native'
import { ScrollView, StyleSheet, View } from 'react-native'

import { AppManifest, Configure } from '@/framework/config'
import type { Navigation } from '@/framework/navigation/pages'
import { useRead, useService } from '@/framework/store/hooks'
import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useMountedDialog } from '@/framework/ui/dialogs/useMountedDialog'
import { GroupMenu } from '@/framework/ui/group-menu/GroupMenu'
import type { GroupMenuItem } from '@/framework/ui/group-menu/MenuItem'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { useLayout } from '@/framework/ui/layout/useLayout'
import type { TabScreenProps } from '@/framework/ui/tab-bar/TabEntry'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { DeviceUtil } from '@/framework/util/DeviceUtil'
import { Utils } from '@/framework/util/Utils'
import { URLUtil } from '@/links'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import { ContactDialog } from '../contact/ContactDialog'
import { useReviewCheck } from '../screen/useReviewCheck'
import { MeHeader } from './MeHeader'
import { menuRow } from './menuRow'
import { useDebugUpload } from './useDebugUpload'
import { useLegalRows } from './useLegalRows'
import { useShareApp } from './useShareApp'

/** The Me tab: who she is, the way to the settings, and all about the application itself. */
export function Me({ selected, tabBarHeight }: TabScreenProps) {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const badges = useService('BadgeService')
  const isPraiseDue = useRead((app) => app.BadgeService.shouldShowItemBadge('praise'))
  const [notice, tell] = useInfoDlg()
  const [contactDialog, onContact] = useMountedDialog(ContactDialog, {})
  const [shareCard, onShare] = useShareApp()
  const [debugDialogs, onVersion] = useDebugUpload()
  const legal = useLegalRows()
  useReviewCheck(selected)

  const onSetting = () => navigation.navigate('SettingIndex')
  const onWidgetSetting = () =>
    tell(t('dlg.kindReminder'), t(DeviceUtil.isIOS ? 'me.widgetSettingsTipIOS' : 'me.widgetSettingsTipAndroid'))
  const onPraise = () =>
    URLUtil.goAppPraise(
      () => void badges.doPraise(),
      () => void badges.cancelPraise(),
    )

  const settings = [
    menuRow('config', t('titles.settings'), onSetting, { info: t('me.settingsInfo'), infoLines: 2 }),
    menuRow('widget', t('titles.widgetSettings'), onWidgetSetting),
  ]
  const makers = [
    menuRow('share', t('common.shareToFriend'), onShare),
    menuRow('message-yellow', t('dlg.contactUS'), onContact, { info: t('me.suggest'), infoLines: 2 }),
    menuRow('love', t('dlg.goComment'), onPraise, { showBadge: isPraiseDue }),
  ]
  const version = menuRow('version', t('common.version'), onVersion, { info: AppManifest.version, hideAction: true })
  const filing = menuRow('certification', t('policy.ICPFiling'), () => URLUtil.goICP(), {
    infoComponent: <FilingNumber />,
    leftStyle: styles.filingTitle,
    rightStyle: styles.filingNumber,
  })
  const about = Utils.isGoogleChannel() ? [version] : [version, filing]
  const groups: GroupMenuItem[][] = [settings, makers, ...(legal.length > 1 ? [about, legal] : [[...about, ...legal]])]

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
      {contactDialog}
      {debugDialogs}
    </View>
  )
}

function FilingNumber() {
  const font = getFont(useLayout().screenWidth >= 375 ? 'Font-12N-Gray50' : 'Font-10N-Gray50')
  return (
    <VeltoText maxFontSizeMultiplier={1.15} style={[font, styles.filingNumber]}>
      {Configure.APP_ICP_NO}
    </VeltoText>
  )
}

const styles = StyleSheet.create({
  card: { marginTop: 12, marginHorizontal: LayoutConstants.boxMargin, paddingHorizontal: 20 },
  filingTitle: { flexShrink: 0 },
  filingNumber: { flexShrink: 1, textAlign: 'right' },
})
