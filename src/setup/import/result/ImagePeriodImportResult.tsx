import { useDeferredValue, useReducer } from 'react'
import { FlatList, StyleSheet, View } from 'react-native'

import { useEditedMemberKey } from '@/engine/members/memberHooks'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useService } from '@/framework/store/hooks'
import { BottomBtn } from '@/framework/ui/buttons/BottomBtn'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { BaseStyles } from '@/resources/BaseStyles'
import { useTrans } from '@/texts/AppI18n'

import { importButton } from '../importButton'
import { CandidateRow } from './CandidateRow'
import { FilterCard } from './FilterCard'
import { type Candidate, changeSelection, startSelection } from './selection'
import { useImport } from './useImport'

/** The periods found on her picture. She ticks and corrects them, and then imports them. */
export function ImagePeriodImportResult({ navigation, route }: ScreenProps<'ImagePeriodImportResult'>) {
  const { t } = useTrans()
  const periods = useService('PeriodService')
  const [selection, change] = useReducer(changeSelection, route.params.records, startSelection)
  const memberKey = useEditedMemberKey(route.params.memberKey)
  const { dialogs, importing, confirmImport } = useImport(memberKey)
  const { records } = selection
  // "Select All" changes every row, which is more than one frame can draw.
  const rows = useDeferredValue(records)
  const selected = records.filter((record) => record.selected)
  const count = records.length
  const canImport = selected.length > 0 && !importing

  const toggleRecord = ({ id }: Candidate) => change({ type: 'toggleRecord', id })
  const editRecord = (record: Candidate) =>
    navigation.navigate('ImagePeriodImportEdit', {
      record,
      memberKey,
      onConfirm: (edit) => change({ type: 'editRecord', id: record.id, edit, existing: periods.getPeriods(memberKey) }),
    })

  return (
    <View style={BaseStyles.basePage}>
      <FlatList
        data={rows}
        keyExtractor={({ id }) => id}
        ListHeaderComponent={<FilterCard selection={selection} onChange={change} />}
        renderItem={({ item, index }) => (
          <CandidateRow
            record={item}
            isFirst={index === 0}
            isLast={index === count - 1}
            disabled={importing}
            onToggle={toggleRecord}
            onEdit={editRecord}
          />
        )}
        initialNumToRender={12}
        maxToRenderPerBatch={3}
        // Each tick updates every row that is built, so only a few are.
        windowSize={7}
        contentContainerStyle={styles.content}
      />
      <BottomBtn
        title={t('ai.confirmImport')}
        disabled={!canImport}
        btnStyle={importButton(canImport)}
        onPress={() => confirmImport(selected)}
      />
      {dialogs}
    </View>
  )
}

const styles = StyleSheet.create({
  content: { padding: LayoutConstants.boxMargin },
})
