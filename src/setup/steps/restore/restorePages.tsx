/*
 * Draws the stages of a restore: the backups to choose from, the progress, the result and the
 * failure. `RecoverStep` decides which one is on screen and passes in what it shows; taps and the
 * end of the progress go back to it through callbacks. The only state kept here is the climbing
 * figure and the time of a failure. A shared `Section` gives each its heading.
 */
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { useSetting } from '@/framework/store/hooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getCommIcon } from '@/resources/pictures/IconRegistry'
import { type BackupInfo, describeCounts, type Restored } from '@/sync'
import { useTrans } from '@/texts/AppI18n'

import { ChoiceCard } from '../ChoiceCards'
import { climb, NOT_STARTED, TICK_MS } from './climb'

interface BackupsProps {
  backups: readonly BackupInfo[]
  /**
   * Must be the very object from `backups`, since the cards compare by identity; an equal copy
   * would leave no card marked.
   */
  chosen: BackupInfo | undefined
  onChoose: (backup: BackupInfo) => void
}

/**
 * Device and detail stand on lines of their own, and an empty one is dropped together with its
 * line break.
 */
export function Backups({ backups, chosen, onChoose }: BackupsProps) {
  const { t } = useTrans()
  return (
    <Section heading={t('setup.oldVersionData')}>
      {backups.map((backup) => (
        <ChoiceCard
          key={backup.id}
          name={backup.dateStr}
          desc={[backup.device, backup.detail].filter(Boolean).join('\n')}
          icon="backup-cloud"
          isChosen={backup === chosen}
          onPress={() => onChoose(backup)}
        />
      ))}
    </Section>
  )
}

export function Progress({ isDone, onFull }: { isDone: boolean; onFull: () => void }) {
  const { t } = useTrans()
  // The first tick is taken at once, so the bar opens at 10, or at 20 if the records are already
  // there.
  const [state, setState] = useState(() => climb(NOT_STARTED, isDone))
  const { rate } = state
  // An effect event reads the latest `state` and `isDone`, though the interval is set only once.
  // `onFull` waits for the tick after 100, so the full bar is seen for a moment. If the records
  // arrive at 88, the figure goes 91, 94, 97, 100, and the fifth tick calls `onFull`.
  const tick = useEffectEvent(() => (rate < 100 ? setState(climb(state, isDone)) : onFull()))
  // One interval serves the whole life of the page. It must be cleared, or it would go on ticking
  // after the result has replaced the bar.
  useEffect(() => {
    const ticker = setInterval(() => tick(), TICK_MS)
    return () => clearInterval(ticker)
  }, [])

  return (
    <Section heading={t('setup.recoverProgress')}>
      <View
        role="progressbar"
        aria-label={t('setup.recoverProgress')}
        aria-valuenow={rate}
        style={[styles.box, styles.progress]}
      >
        <MyImage source={getCommIcon('icon-sync-blue')} style={styles.picture} />
        <View style={styles.track}>
          <View style={[styles.bar, { width: `${rate}%` }]} />
        </View>
        <VeltoText style={getFont('Font-14B-Black20')}>{t('setup.recoverProgressRate', { rate })}</VeltoText>
      </View>
    </Section>
  )
}

export function Result({ restored }: { restored: Restored | undefined }) {
  const { t } = useTrans()
  const done = t('setup.dataRecoverSuccess')
  // Without counts, as after a sync, the general success text serves both as the heading and as
  // the only line.
  const lines = restored ? describeCounts(restored) : [done]
  // Stays undefined without counts. The heading tests for just that, so a backup with a total of 0
  // still shows its number. Six periods and seven events make 13.
  const count = restored && restored.periods + restored.events
  return (
    <Section heading={count === undefined ? done : t('setup.totalRecovered', { count })}>
      <View style={styles.box}>
        <MyImage source={getCommIcon('icon-sync-green')} style={styles.picture} />
        {lines.map((line) => (
          <VeltoText key={line} style={getFont('Font-14N-Gray60')}>{`•  ${line}`}</VeltoText>
        ))}
      </View>
    </Section>
  )
}

export function Failure({ error }: { error: string }) {
  const { t } = useTrans()
  const uuid = useSetting('userUUID') ?? ''
  // Taken once, when the failure appears, so that later renders do not move the time she may
  // report.
  const [time] = useState(() => DateTimeUtil.getDateTimeStr(Date.now()))
  return (
    <Section heading={t('setup.errorReason')}>
      <View style={styles.box}>
        <VeltoText style={styles.error}>{error}</VeltoText>
        <View style={styles.rule} />
        <VeltoText selectable style={styles.note}>
          {t('setup.veltoUUID', { uuid })}
        </VeltoText>
        <VeltoText style={styles.note}>{t('setup.recoverTime', { time })}</VeltoText>
      </View>
      <VeltoText style={styles.hint}>{t('setup.recoverErrorToServe')}</VeltoText>
    </Section>
  )
}

function Section({ heading, children }: { heading: string; children: ReactNode }) {
  return (
    <View style={styles.section}>
      <VeltoText style={styles.heading}>{heading}</VeltoText>
      {children}
    </View>
  )
}

/**
 * `section` grows to fill the page, and that spare room is what lets the automatic margin of
 * `hint` push it to the bottom.
 */
const styles = StyleSheet.create({
  section: { flexGrow: 1, gap: 14 },
  heading: { ...getFont('Font-14B-Black20'), marginLeft: 6, textAlign: 'left' },
  box: { ...BaseStyles.baseBoxWhite, gap: 10, padding: 20 },
  progress: { gap: 16, paddingVertical: 28 },
  picture: { alignSelf: 'center', width: 60, height: 60, marginBottom: 4 },
  track: { height: 6, borderRadius: 3, backgroundColor: getColor('Gray-15') },
  bar: { height: 6, borderRadius: 3, backgroundColor: getColor('Blue-50') },
  error: { ...getFont('Font-14N-Gray60'), lineHeight: 22, textAlign: 'left' },
  rule: { height: 1, marginVertical: 4, backgroundColor: getColor('Gray-15') },
  note: { ...getFont('Font-12N-Gray55'), textAlign: 'left' },
  hint: { ...getFont('Font-12N-Gray55'), marginTop: 'auto' },
})
