import { StyleSheet, View } from 'react-native'

import { getRecordMode, RecordMode } from '@/domain/members/RecordMode'
import type { MemberRecord } from '@/domain/records'
import { useMemberSetting } from '@/engine/members/memberHooks'
import { useRead } from '@/framework/store/hooks'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { getFont } from '@/resources/fonts'
import { type TextKey, useTrans } from '@/texts/AppI18n'

import { getCycleLengths } from '../cycleLengths'
import { getOvulationLabel } from '../ovulationLabel'

/** A member's main settings at a glance, in columns of four. */
export function MemberFacts({ member }: { member: MemberRecord }) {
  const { t } = useTrans()
  const setting = useMemberSetting(member.recordKey)
  const lengths = getCycleLengths(setting)
  const sharers = useRead(({ MemberService: members }) =>
    members.isLocalMember(member) ? member.members.filter(({ recordKey }) => members.getMember(recordKey)).length : 0,
  )
  const tracksPeriods = setting.recordMode === RecordMode.Period
  const inDays = (value: number) => ({ value, unit: t('setting.dayUnit', { count: value }) })

  return (
    <>
      {tracksPeriods && (
        <View style={styles.row}>
          <Fact name="setting.periodDays" {...inDays(lengths.periodDays)} />
          <Fact name="setting.periodDuration" {...inDays(lengths.durationDays)} />
          <Fact name="setting.maxPeriodDays" {...inDays(lengths.maxPeriodDays)} />
          <Fact name="setting.maxPeriodDuration" {...inDays(lengths.maxDurationDays)} />
        </View>
      )}
      <View style={styles.row}>
        <Fact name="setting.recordMode" value={t(getRecordMode(setting.recordMode).shortNameKey)} />
        {tracksPeriods && <Fact name="setting.cycleDisplay" value={t(getOvulationLabel(setting))} />}
        <Fact name="setting.ageStatus" value={t(setting.isMinor ? 'setting.minor' : 'setting.adult')} />
        <Fact
          name="setting.dataSharing"
          value={sharers || '-'}
          unit={sharers ? t('setting.personUnit', { count: sharers }) : undefined}
        />
      </View>
    </>
  )
}

function Fact({ name, value, unit }: { name: TextKey; value: string | number; unit?: string }) {
  const { t } = useTrans()
  return (
    <View style={styles.fact}>
      <VeltoText maxFontSizeMultiplier={LARGEST} style={getFont('Font-11N-Gray50')}>
        {t(name)}
      </VeltoText>
      <View style={styles.reading}>
        <VeltoText maxFontSizeMultiplier={LARGEST} style={getFont(unit ? 'Font-16B-Black20' : 'Font-13B-Black20')}>
          {value}
        </VeltoText>
        {unit ? (
          <VeltoText maxFontSizeMultiplier={LARGEST} style={getFont('Font-10N-Gray50')}>
            {unit}
          </VeltoText>
        ) : null}
      </View>
    </View>
  )
}

/** Four stand side by side. */
const LARGEST = 1.4

const styles = StyleSheet.create({
  row: { flexDirection: 'row', marginTop: 16, marginHorizontal: -12 },
  fact: { flex: 1, gap: 3 },
  reading: { flexDirection: 'row', justifyContent: 'center', alignItems: 'baseline', gap: 3 },
})
