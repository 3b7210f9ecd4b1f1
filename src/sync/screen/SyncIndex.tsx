import { useEffect, useEffectEvent, useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { useCheckLoginDlg, useIsLogin } from '@/account'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useRunning, useService } from '@/framework/store/hooks'
import { HeaderBar, HeaderButton } from '@/framework/ui/header/HeaderBar'
import { MyImage } from '@/framework/ui/image/MyImage'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { getBaseIcon, getCommIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { FailureCard, StatusCard, SwitchCard, TipCard } from './SyncCards'
import { getStatus } from './syncStatus'
import { useSyncSwitch } from './useSyncSwitch'

/** Where she switches sync on and off, and sees how it stands. */
export function SyncIndex({ navigation }: ScreenProps<'SyncIndex'>) {
  const { t } = useTrans()
  const [gate, needLogin] = useCheckLoginDlg()
  const signedIn = (nextStep?: () => void) =>
    needLogin(t('backup.notLoggedIn'), t('sync.needLoginForBackupTips'), nextStep)
  const { isOn, onChange, dialog } = useSyncSwitch(signedIn)
  const status = getStatus(useRunning('syncProgress'), isOn)
  const hasBackups = useHasBackups()
  const picture = status === 'success' ? 'icon-sync-green' : status === 'failed' ? 'icon-sync-red' : 'icon-sync-blue'

  const onOpen = useEffectEvent(() => signedIn())
  useEffect(() => onOpen(), [])

  const back = (
    <HeaderButton
      icon={getBaseIcon('fill', 'indicate-arrow-left')}
      label={t('a11y.back')}
      onPress={() => navigation.goBack()}
    />
  )
  return (
    <View style={BaseStyles.basePage}>
      <HeaderBar left={back} style={styles.header} />
      <ScrollView contentContainerStyle={styles.content}>
        <MyImage source={getCommIcon(picture)} style={styles.picture} />
        <VeltoText role="heading" style={styles.title}>
          {t('sync.syncData')}
        </VeltoText>
        <SwitchCard isOn={isOn} onChange={onChange} />
        <StatusCard status={status} />
        {status === 'failed' && <FailureCard />}
        {(status === 'syncing' || status === 'success') && <TipCard />}
        {hasBackups && (
          <Touchable style={styles.link} onPress={() => navigation.navigate('BackupList')}>
            <VeltoText style={styles.linkText}>{t('sync.recoverOldBackup')}</VeltoText>
          </Touchable>
        )}
      </ScrollView>
      {gate}
      {dialog}
    </View>
  )
}

function useHasBackups(): boolean {
  const backups = useService('BackupService')
  const isLogin = useIsLogin()
  const [count, setCount] = useState(0)
  useEffect(() => {
    if (isLogin) void backups.getBackupCount().then(setCount)
  }, [backups, isLogin])
  return isLogin && count > 0
}

const styles = StyleSheet.create({
  header: { backgroundColor: 'transparent' },
  content: { paddingHorizontal: LayoutConstants.boxMargin, paddingBottom: 40 },
  picture: { alignSelf: 'center', width: 60, height: 60 },
  title: { ...getFont('Font-14B-Black40'), marginTop: 10, marginBottom: 14 },
  link: { alignSelf: 'center', marginTop: 14, padding: 14 },
  linkText: { ...getFont('Font-12B-Black20'), textDecorationLine: 'underline' },
})
