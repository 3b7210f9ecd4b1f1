import { FlatList, StyleSheet } from 'react-native'

import { useCheckLoginDlg } from '@/account'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useRead, useService } from '@/framework/store/hooks'
import { useConfirmDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { EmptyRow } from '@/framework/ui/empty/EmptyRow'
import { GroupMenu } from '@/framework/ui/group-menu/GroupMenu'
import { switchRow } from '@/framework/ui/group-menu/switchRow'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { readHistory } from '../lockRules'
import { LogRow } from './LogRow'

/** The lock's switch, and the log of all that has happened to it. */
export function PasswordSetting({ navigation }: ScreenProps<'PasswordSetting'>) {
  const { t } = useTrans()
  const lock = useService('LockService')
  const isOn = useRead((app) => app.LockService.getLock().on)
  const history = useRead((app) => readHistory(app.LockService.getLockActions()))
  const [gate, needLogin] = useCheckLoginDlg()
  const [confirmDialog, confirm] = useConfirmDlg()
  const showFailure = useFailureNotice()

  const setPattern = () => navigation.navigate('SetPassword', { onDone: (pattern) => lock.setPassword(pattern) })
  const turnOff = () => void lock.turnOffPassword().catch(showFailure)

  function onSwitch(wanted: boolean) {
    if (wanted) needLogin(t('dlg.kindReminder'), t('lock.needLoginToSetPassword'), setPattern)
    else confirm(t('lock.confirmClose'), t('lock.confirmCloseContent'), turnOff)
  }

  const row = { icon: getBaseIcon('lineal-color', 'password-lock'), title: t('lock.enableGesturePassword') }

  return (
    <>
      <FlatList
        style={BaseStyles.basePage}
        contentContainerStyle={styles.content}
        data={history}
        initialNumToRender={15}
        renderItem={({ item, index }) => (
          <LogRow entry={item} isFirst={index === 0} isLast={index === history.length - 1} />
        )}
        keyExtractor={(_, index) => String(history.length - index)}
        ListHeaderComponent={
          <>
            <GroupMenu items={[switchRow(row, isOn, onSwitch)]} style={styles.card} />
            <VeltoText role="heading" style={styles.heading}>
              {t('lock.passwordActions')}
            </VeltoText>
          </>
        }
        ListEmptyComponent={<EmptyRow msg={t('lock.noRecords')} style={styles.empty} />}
      />
      {gate}
      {confirmDialog}
    </>
  )
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: LayoutConstants.boxMargin, paddingBottom: 50 },
  card: { paddingHorizontal: 20 },
  heading: { ...getFont('Font-14B-Black20'), marginTop: 22, marginBottom: 12, marginHorizontal: 6, textAlign: 'left' },
  empty: { ...BaseStyles.baseBoxWhite, marginTop: 0, paddingVertical: 48 },
})
