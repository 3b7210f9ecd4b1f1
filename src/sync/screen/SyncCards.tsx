import { type ReactNode, useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { describeFailure } from '@/framework/i18n/describeFailure'
import { useRead, useRunning, useSetting } from '@/framework/store/hooks'
import { GroupMenu } from '@/framework/ui/group-menu/GroupMenu'
import type { GroupMenuItem } from '@/framework/ui/group-menu/MenuItem'
import { switchRow } from '@/framework/ui/group-menu/switchRow'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Explanation } from '@/framework/util/Explanation'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon, type IconKey } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { formatDuration, formatTime, maskStreamKey, type SyncStatus } from './syncStatus'

const STATUS_LOOKS = {
  disabled: { color: getColor('Red-50') },
  waiting: { color: getColor('Gray-50') },
  syncing: { color: getColor('Blue-60') },
  retrying: { color: getColor('Yellow-50') },
  success: { color: getColor('Green-50') },
  failed: { ...getFont('Font-13B-Black20'), color: getColor('Red-50') },
}

export function SwitchCard({ isOn, onChange }: { isOn: boolean; onChange: ((wanted: boolean) => void) | undefined }) {
  const { t } = useTrans()
  return <Card rows={[switchRow(row('exchange-horizontal', t('sync.enableDataSync')), isOn, onChange)]} />
}

export function StatusCard({ status }: { status: SyncStatus }) {
  const { t } = useTrans()
  const { startTime, endTime } = useRunning('syncProgress')
  const { lastSyncTime } = useSetting('syncState')
  const on = useRead((app) => app.SyncService.isSyncOn())
  const name = status !== 'idle' ? status : on ? 'waiting' : 'disabled'
  const value = (text: string) => <VeltoText style={styles.value}>{text}</VeltoText>

  const state = <VeltoText style={[styles.value, STATUS_LOOKS[name]]}>{t(`sync.${name}`)}</VeltoText>
  const rows = [row('text-type', t('sync.currentStatus'), state)]
  if (status !== 'idle') {
    rows.push(
      row('time-start', t('sync.startTime'), value(formatTime(startTime || lastSyncTime))),
      status === 'syncing'
        ? row('line-height', t('sync.duration'), <Elapsed since={startTime} />)
        : row('time-stop', t('sync.endTime'), value(formatTime(endTime || lastSyncTime))),
    )
  }
  return <Card rows={rows} />
}

export function TipCard() {
  const { t } = useTrans()
  const tip = <VeltoText style={styles.tip}>{t('sync.multiDeviceHint', { appName: t('app.appName') })}</VeltoText>
  return <Card rows={[row('information', t('sync.tipTitle'))]} footer={<View style={styles.ruled}>{tip}</View>} />
}

export function FailureCard() {
  const { t } = useTrans()
  const { error, isExplained, failureStreamKey } = useRunning('syncProgress')
  const guard = useSetting('syncGuard')
  const streamKey = maskStreamKey(failureStreamKey || guard?.retryState?.streamKey, useSetting('userUUID'))
  const section = { flexSide: 'left', subTitleStyle: styles.detail } as const
  return (
    <Card
      rows={[
        row('information', t('sync.failureDetail')),
        { ...row('text-letter', t('sync.syncId')), ...section, subTitle: streamKey, subTitleLines: 2 },
        {
          ...row('message', t('sync.detailTitle')),
          ...section,
          subTitle: error ? describeFailure(isExplained ? new Explanation(error) : error) : t('sync.networkFailed'),
          subTitleLines: 10,
        },
      ]}
    />
  )
}

function Card({ rows, footer }: { rows: GroupMenuItem[]; footer?: ReactNode }) {
  return <GroupMenu items={rows} footerComponent={footer} style={styles.card} />
}

function Elapsed({ since }: { since: number }) {
  const { t } = useTrans()
  const [now, setNow] = useState(Date.now)
  useEffect(() => {
    const ticker = setInterval(() => setNow(Date.now()), 1000)
    return () => clearInterval(ticker)
  }, [])
  return <VeltoText style={styles.value}>{formatDuration(t, since, now)}</VeltoText>
}

function row(icon: IconKey<'lineal-black'>, title: string, infoComponent?: ReactNode): GroupMenuItem {
  return { key: icon, icon: getBaseIcon('lineal-black', icon), title, titleStyle: styles.title, infoComponent }
}

const styles = StyleSheet.create({
  card: { marginTop: 12, paddingHorizontal: 20 },
  title: { ...getFont('Font-14B-Black20'), textAlign: 'left' },
  value: { ...getFont('Font-14N-Gray50'), flexShrink: 1, textAlign: 'right' },
  ruled: { paddingVertical: 16, borderTopWidth: 1, borderTopColor: getColor('Gray-15') },
  tip: { ...getFont('Font-13N-Gray55'), lineHeight: 20, textAlign: 'left' },
  detail: { ...getFont('Font-12N-Gray50'), marginTop: 4, lineHeight: 18, textAlign: 'left' },
})
