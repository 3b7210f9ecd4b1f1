import { StyleSheet, View } from 'react-native'

import { ReviewStatus } from '@/domain/account/profile'
import { LoginType } from '@/framework/constants'
import { useRead } from '@/framework/store/hooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { MiddleCutText } from '@/framework/ui/text/MiddleCutText'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import { pageStyles } from '../../pageStyles'
import type { AccountRow } from './accountRows'

interface SignedInProps {
  rows: readonly AccountRow[]
  onBind: (row: AccountRow) => void
  onUnbind: (row: AccountRow) => void
  onLogout: () => void
}

export function SignedIn({ rows, onBind, onUnbind, onLogout }: SignedInProps) {
  const { t } = useTrans()
  const review = useRead(({ LoginService: login }) => login.isWechatLogin() && login.getUserNameStatus())
  const isLastBound = rows.filter(({ account }) => account).length === 1

  return (
    <View style={pageStyles.card}>
      {rows.map((row) => {
        if (!row.account) return <Row key={row.key} row={row} onToggle={onBind} />
        return <Row key={row.key} row={row} onToggle={isLastBound ? undefined : onUnbind} />
      })}
      {review === ReviewStatus.Reviewing && <VeltoText style={styles.notice}>{t('login.reviewingTips')}</VeltoText>}
      {review === ReviewStatus.Rejected && (
        <VeltoText style={styles.notice}>{t('login.nicknameReviewRejectedTips')}</VeltoText>
      )}
      <Touchable onPress={onLogout} style={styles.logout}>
        <VeltoText style={styles.logoutText}>{t('login.logout')}</VeltoText>
      </Touchable>
    </View>
  )
}

function Row({ row, onToggle }: { row: AccountRow; onToggle?: (row: AccountRow) => void }) {
  const { t } = useTrans()
  const { key, name, icon, account } = row
  const title = key === LoginType.Email ? name : t('login.loginAccount', { name })
  const action = t(account ? 'login.unbind' : 'login.bind')
  const accountText = account ? <MiddleCutText text={account} textStyle={styles.account} /> : null

  return (
    <View style={styles.row}>
      <MyImage source={icon} style={styles.mark} />
      <View style={onToggle ? styles.wide : styles.shrinking}>
        <VeltoText style={styles.title}>{title}</VeltoText>
        {onToggle && accountText}
      </View>
      {onToggle ? (
        <Touchable label={`${action} ${name}`} hitSlop={8} onPress={() => onToggle(row)} style={styles.toggle}>
          <VeltoText style={account ? styles.unbind : styles.bind}>{action}</VeltoText>
        </Touchable>
      ) : (
        <View style={styles.rest}>{accountText}</View>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  row: { ...BaseStyles.flexRowLeft, minHeight: 64, gap: 8, borderBottomWidth: 1, borderColor: getColor('Gray-15') },
  mark: { width: 24, height: 24, marginRight: 2 },
  wide: { flex: 1 },
  shrinking: { flexShrink: 1 },
  // A long account is cut before the title is broken. Beside very large letters it still keeps some room.
  rest: { ...BaseStyles.flexRowRight, flex: 1, minWidth: 60 },
  title: { ...getFont('Font-13B-Black20'), textAlign: 'left' },
  account: getFont('Font-12N-Gray50'),
  toggle: {
    ...BaseStyles.flexRowCenter,
    minWidth: 60,
    minHeight: 30,
    paddingHorizontal: 8,
    borderRadius: 15,
    backgroundColor: getColor('Gray-08'),
  },
  bind: getFont('Font-12B-Blue50'),
  unbind: getFont('Font-12B-Gray55'),
  notice: { ...getFont('Font-12N-Gray50'), marginTop: 14, textAlign: 'left' },
  logout: { ...BaseStyles.flexRowCenter, minHeight: 56 },
  logoutText: getFont('Font-14B-Red40'),
})
