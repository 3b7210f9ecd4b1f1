import type { BaseRecord, SettingRecord } from '../catalogue'
import { MainModuleName } from '../constants'
import type { ModuleFields } from '../modules/fields'
import type { ByModule, FieldAddress, RecordSlice, StoreAction, StoreState, Values } from './state'

type Modules = readonly ModuleFields[]

export function getInitialState(modules: Modules): StoreState {
  return {
    setting: initialValues(modules, 'settingFields'),
    running: initialValues(modules, 'runningFields'),
    record: { loaded: false, changeCounter: 0, lists: {}, unreadable: [] },
  }
}

/** Replaces only what the action touches: every other list and value keeps its identity. */
export function reduce(modules: Modules, state: StoreState, action: StoreAction): StoreState {
  switch (action.type) {
    case 'ClearAllData':
      return getInitialState(modules)

    case 'LoadAllData':
      return {
        setting: applySettingRows(initialValues(modules, 'settingFields'), action.data[MainModuleName]?.settings ?? []),
        running: state.running,
        record: { loaded: true, changeCounter: 1, lists: action.data, unreadable: action.unreadable },
      }

    case 'SaveRecord':
    case 'BatchSaveRecords':
    case 'LoadRecords': {
      const holdsSettings = action.module === MainModuleName && action.fieldKey === 'settings'
      const merge = (list: readonly BaseRecord[]) =>
        action.type === 'SaveRecord'
          ? mergeRecord(list, action.records[0], action.earlierId)
          : mergeRecords(list, action.records)
      return {
        setting: holdsSettings ? applySettingRows(state.setting, action.records) : state.setting,
        running: state.running,
        record: changeList(state.record, action, merge),
      }
    }

    case 'RemoveRecords': {
      const ids = new Set(action.recordIds)
      return { ...state, record: changeList(state.record, action, (list) => list.filter(({ id }) => !ids.has(id))) }
    }

    case 'UpdateRunningState':
      return { ...state, running: withValue(state.running, action, action.value) }
  }
}

function initialValues(modules: Modules, catalogue: 'settingFields' | 'runningFields'): ByModule<Values> {
  return Object.fromEntries(
    modules.map((module) => [
      module.name,
      Object.fromEntries(
        module[catalogue].map(({ key, initValue }) => [key, typeof initValue === 'function' ? initValue() : initValue]),
      ),
    ]),
  )
}

function withValue<T>(slice: ByModule<Readonly<Record<string, T>>>, { module, fieldKey }: FieldAddress, value: T) {
  return { ...slice, [module]: { ...slice[module], [fieldKey]: value } }
}

function applySettingRows(slice: ByModule<Values>, rows: readonly BaseRecord[]): ByModule<Values> {
  // The list "settings" holds setting rows and nothing else.
  return (rows as readonly SettingRecord[]).reduce((values, row) => withValue(values, row, row.value), slice)
}

function changeList(
  slice: RecordSlice,
  address: FieldAddress,
  change: (list: readonly BaseRecord[]) => readonly BaseRecord[],
): RecordSlice {
  const list = change(slice.lists[address.module]?.[address.fieldKey] ?? [])
  return { ...slice, changeCounter: slice.changeCounter + 1, lists: withValue(slice.lists, address, list) }
}

/**
 * Incoming records go to the end and push out their earlier forms. Those are found by key as well as by row id,
 * because a row that the table replaced has come back under a new id.
 */
function mergeRecords(list: readonly BaseRecord[], incoming: readonly BaseRecord[]): BaseRecord[] {
  const identity = (record: BaseRecord) => `${record.userId}/${record.recordKey}`
  const latest = new Map(incoming.map((record) => [identity(record), record]))
  const ids = new Set(incoming.map(({ id }) => id))
  return list.filter((record) => !ids.has(record.id) && !latest.has(identity(record))).concat([...latest.values()])
}

/** The way of nearly every save, kept cheap for lists of ten years: a new record is not searched for. */
function mergeRecord(list: readonly BaseRecord[], record: BaseRecord, earlierId: number | undefined): BaseRecord[] {
  const merged = list.concat([record])
  const place = earlierId ? list.findLastIndex(({ id }) => id === earlierId) : -1
  if (place >= 0) merged.splice(place, 1)
  return merged
}
