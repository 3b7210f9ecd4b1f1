import { type DateRange, type PeriodEdit, type RecognizedPeriod, updateRecognizedPeriod } from '../recognizedPeriods'

export interface Candidate extends RecognizedPeriod {
  selected: boolean
}

export interface Selection {
  records: readonly Candidate[]
  /** True when no duplicate is selected. Without any duplicate, only her tick counts. */
  removeDuplicates: boolean
}

export type SelectionChange =
  | { type: 'toggleRecord'; id: string }
  | { type: 'toggleAll' }
  | { type: 'toggleRemoveDuplicates' }
  | { type: 'editRecord'; id: string; edit: PeriodEdit; existing: readonly DateRange[] }

/** At first all are selected, duplicates too. */
export function startSelection(records: readonly RecognizedPeriod[]): Selection {
  return selectionOf(records.map((record) => ({ ...record, selected: true })))
}

export function isAllSelected(records: readonly Candidate[]): boolean {
  return records.length > 0 && records.every((record) => record.selected)
}

export function changeSelection({ records, removeDuplicates }: Selection, change: SelectionChange): Selection {
  switch (change.type) {
    case 'toggleRecord':
      return selectionOf(records.map((record) => (record.id === change.id ? select(record, !record.selected) : record)))
    case 'toggleAll': {
      const selected = !isAllSelected(records)
      return selectionOf(records.map((record) => select(record, selected)))
    }
    case 'toggleRemoveDuplicates':
      return {
        records: records.map((record) => (record.duplicate ? select(record, removeDuplicates) : record)),
        removeDuplicates: !removeDuplicates,
      }
    case 'editRecord':
      return selectionOf(updateRecognizedPeriod(records, change.id, change.edit, change.existing))
  }
}

const select = (record: Candidate, selected: boolean): Candidate => ({ ...record, selected })

function selectionOf(records: readonly Candidate[]): Selection {
  const duplicates = records.filter((record) => record.duplicate)
  return { records, removeDuplicates: duplicates.length > 0 && !duplicates.some((record) => record.selected) }
}
