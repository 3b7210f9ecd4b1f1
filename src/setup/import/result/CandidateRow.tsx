import { StyleSheet, View } from 'react-native'

import { VeltoText } from '@/framework/ui/text/VeltoText'
import { RoundTick } from '@/framework/ui/tick/RoundTick'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import type { Candidate } from './selection'

interface CandidateRowProps {
  record: Candidate
  isFirst: boolean
  isLast: boolean
  disabled: boolean
  onToggle: (record: Candidate) => void
  onEdit: (record: Candidate) => void
}

/** The list draws its rows a few at a time, so each draws its own slice of the card. */
export function CandidateRow({ record, isFirst, isLast, disabled, onToggle, onEdit }: CandidateRowProps) {
  const { t } = useTrans()
  const date = record.beginDate.replaceAll('-', '.')
  return (
    <View style={[styles.slice, isFirst && styles.top, isLast && styles.bottom]}>
      {!isFirst && <View style={styles.rule} />}
      <View style={BaseStyles.flexRow}>
        <Touchable
          role="checkbox"
          checked={record.selected}
          disabled={disabled}
          style={styles.choice}
          onPress={() => onToggle(record)}
        >
          <RoundTick ticked={record.selected} />
          <View style={styles.texts}>
            <VeltoText
              style={styles.period}
            >{`${date} / ${t('ai.periodDays', { count: record.days, period: record.days })}`}</VeltoText>
            {record.duplicate && <VeltoText style={styles.duplicate}>{t('ai.duplicatePeriod')}</VeltoText>}
          </View>
        </Touchable>
        <Touchable
          label={`${t('ai.edit')} ${date}`}
          disabled={disabled}
          style={styles.edit}
          onPress={() => onEdit(record)}
        >
          <VeltoText style={getFont('Font-13B-Pink40')}>{t('ai.edit')}</VeltoText>
        </Touchable>
      </View>
    </View>
  )
}

const { borderColor, borderRadius, backgroundColor } = BaseStyles.baseBoxWhite

const styles = StyleSheet.create({
  slice: { backgroundColor, borderColor, borderLeftWidth: 1, borderRightWidth: 1 },
  top: { borderTopWidth: 1, borderTopLeftRadius: borderRadius, borderTopRightRadius: borderRadius },
  bottom: { borderBottomWidth: 1, borderBottomLeftRadius: borderRadius, borderBottomRightRadius: borderRadius },
  rule: { height: 1, marginHorizontal: 16, backgroundColor: getColor('Gray-15') },
  choice: { ...BaseStyles.flexRowLeft, flex: 1, gap: 10, minHeight: 60, paddingLeft: 16 },
  texts: { flex: 1, gap: 2 },
  period: { ...getFont('Font-13B-Black20'), textAlign: 'left' },
  duplicate: { ...getFont('Font-11N-Yellow50'), textAlign: 'left' },
  edit: { justifyContent: 'center', paddingLeft: 10, paddingRight: 16 },
})
