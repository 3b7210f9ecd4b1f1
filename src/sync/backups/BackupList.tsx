import { useEffect, useEffectEvent, useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { useCheckLoginDlg, useIsLogin } from '@/account'
import { useService } from '@/framework/store/hooks'
import { BottomBtn } from '@/framework/ui/buttons/BottomBtn'
import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useMountedDialog } from '@/framework/ui/dialogs/useMountedDialog'
import { EmptyRow } from '@/framework/ui/empty/EmptyRow'
import { MyImage } from '@/framework/ui/image/MyImage'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { LoadingSpinner } from '@/framework/ui/spinner/LoadingSpinner'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon, getIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import type { BackupInfo } from './backupInfos'
import { RecoverDialog } from './RecoverDialog'

/** The backups that the server holds for her account, of which she picks one to restore. */
export function BackupList() {
  const { t } = useTrans()
  const service = useService('BackupService')
  const isLogin = useIsLogin()
  const [gate, needLogin] = useCheckLoginDlg()
  const [infoDialog, inform] = useInfoDlg()
  const [recoverDialog, askToRecover] = useMountedDialog(RecoverDialog, {})
  const [list, setList] = useState<readonly BackupInfo[] | 'loading' | 'failed'>('loading')
  const [chosenId, choose] = useState(0)
  const backups = typeof list === 'string' ? [] : list
  const isEmpty = list === 'loading' ? !isLogin : list !== 'failed' && !backups.length
  const isWaiting = isLogin && list === 'loading'
  const selectedId = chosenId || backups[0]?.id

  const signedIn = (nextStep: () => void, onFail?: () => void) =>
    needLogin(t('backup.notLoggedIn'), t('sync.notLoginTips'), nextStep, false, onFail)
  const fail = () => setList('failed')
  // If she declines to sign in, nothing has failed.
  const load = () =>
    signedIn(
      () => void service.getBackupInfos().then(setList, fail),
      () => service.isLogin() && fail(),
    )
  const onOpen = useEffectEvent(load)
  useEffect(() => onOpen(), [])

  const retry = () => {
    setList('loading')
    load()
  }
  const restore = () => (selectedId ? signedIn(() => askToRecover(selectedId)) : inform(t('sync.noBackupData'), ''))

  return (
    <View style={BaseStyles.basePage}>
      <ScrollView contentContainerStyle={styles.list}>
        {backups.map((backup) => (
          <BackupRow
            key={backup.id}
            backup={backup}
            isSelected={backup.id === selectedId}
            onPress={() => choose(backup.id)}
          />
        ))}
        {list === 'failed' && (
          <EmptyRow msg={t('sync.backupListFailed')} msgStyle={getFont('Font-14N-Gray60')} onPress={retry} />
        )}
        {isEmpty && <EmptyRow msg={t('sync.noBackupDataTip')} />}
      </ScrollView>
      {list === 'failed' ? (
        <BottomBtn title={t('app.retry')} onPress={retry} />
      ) : (
        <BottomBtn
          title={t('sync.restoreSelected')}
          disabled={isWaiting}
          btnStyle={isWaiting && styles.waiting}
          onPress={restore}
        />
      )}
      <LoadingSpinner visible={isWaiting} />
      {gate}
      {infoDialog}
      {recoverDialog}
    </View>
  )
}

function BackupRow({ backup, isSelected, onPress }: { backup: BackupInfo; isSelected: boolean; onPress: () => void }) {
  const tick = isSelected
    ? getIcon('tick-blue-circular-white-border')
    : getBaseIcon('fill', 'tick-gray-circular-white-border')
  return (
    <Touchable
      role="radio"
      checked={isSelected}
      activeOpacity={0.8}
      style={[styles.row, isSelected && styles.selected]}
      onPress={onPress}
    >
      <MyImage source={getBaseIcon('lineal-color', 'cloud')} style={styles.cloud} />
      <View style={styles.texts}>
        <VeltoText style={styles.date}>{backup.dateStr}</VeltoText>
        {backup.device ? (
          <VeltoText numberOfLines={1} style={styles.line}>
            {backup.device}
          </VeltoText>
        ) : null}
        <VeltoText style={styles.line}>{backup.detail}</VeltoText>
      </View>
      <MyImage source={tick} style={styles.tick} />
    </Touchable>
  )
}

const styles = StyleSheet.create({
  list: { gap: 12, padding: LayoutConstants.boxMargin },
  row: { ...BaseStyles.baseBoxWhite, ...BaseStyles.flexRowLeft, gap: 15, paddingVertical: 16, paddingHorizontal: 20 },
  selected: { borderColor: getColor('Blue-50'), backgroundColor: getColor('Blue-10') },
  cloud: { width: 26, height: 26 },
  texts: { flex: 1, gap: 3 },
  date: { ...getFont('Font-14B-Black20'), textAlign: 'left' },
  line: { ...getFont('Font-12N-Gray50'), textAlign: 'left' },
  tick: { width: 22, height: 22 },
  waiting: { backgroundColor: getColor('Gray-20') },
})
