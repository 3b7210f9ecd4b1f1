import { StyleSheet, View } from 'react-native'

import { VeltoText } from '@/framework/ui/text/VeltoText'
import { RoundTick } from '@/framework/ui/tick/RoundTick'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import { isAllSelected, type Selection, type SelectionChange } from './selection'

interface FilterCardProps {
  selection: Selection
  onChange: (change: SelectionChange) => void
}

export function FilterCard({ selection: { records, removeDuplicates }, onChange }: FilterCardProps) {
  const { t } = useTrans()
  const selected = records.filter((record) => record.selected).length
  const duplicates = records.filter((record) => record.duplicate).length
  return (
    <View style={styles.card}>
      <FilterRow
        title={t('ai.selectAll')}
        info={t('ai.selectedCount', { selected, total: records.length })}
        ticked={isAllSelected(records)}
        onPress={() => onChange({ type: 'toggleAll' })}
      />
      <View style={styles.rule} />
      <FilterRow
        title={t('ai.removeDuplicates')}
        info={t('ai.duplicateCount', { count: duplicates })}
        ticked={removeDuplicates}
        onPress={() => onChange({ type: 'toggleRemoveDuplicates' })}
      />
    </View>
  )
}

function FilterRow(props: { title: string; info: string; ticked: boolean; onPress: () => void }) {
  return (
    <Touchable role="checkbox" checked={props.ticked} style={styles.row} onPress={props.onPress}>
      <RoundTick ticked={props.ticked} />
      <VeltoText style={getFont('Font-13B-Black20')}>{props.title}</VeltoText>
      <VeltoText style={styles.info}>{props.info}</VeltoText>
    </Touchable>
  )
}

const styles = StyleSheet.create({
  card: { ...BaseStyles.baseBoxWhite, marginBottom: 12, paddingHorizontal: 16 },
  row: { ...BaseStyles.flexRowLeft, gap: 10, minHeight: 54 },
  rule: { height: 1, backgroundColor: getColor('Gray-15') },
  info: { ...getFont('Font-12N-Gray55'), flex: 1, textAlign: 'right' },
})
