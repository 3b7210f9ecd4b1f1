/*
 * Computes the next store state from the current one and an action, by copying and never by
 * changing what it was given. Records are the source for settings: loading or saving rows of the
 * main module's "settings" list also works out the setting values from them, while running values
 * have no rows and change through their own action. Lists come in up to two steps, first
 * LoadAllData and then AddEarlier, which puts older records in front. The module catalogue is
 * passed in to supply initial values and to find the field that reads a row.
 */
import type { BaseRecord, SettingRecord } from '../catalogue'
import { MainModuleName } from '../constants'
import { getInitialValue, type ModuleFields, readSetting } from '../modules/fields'
import type {
  ByModule,
  EarlierList,
  FieldAddress,
  RecordSlice,
  SaveAction,
  StoreAction,
  StoreState,
  Values,
} from './state'

type Modules = readonly ModuleFields[]

export function getInitialState(modules: Modules): StoreState {
  return {
    setting: initialValues(modules, 'settingFields'),
    running: initialValues(modules, 'runningFields'),
    record: { loaded: 'nothing', lists: {}, unreadable: [], leftOut: 0 },
  }
}

/** Replaces only what the action touches: every other list and value keeps its identity. */
export function reduce(modules: Modules, state: StoreState, action: StoreAction): StoreState {
  switch (action.type) {
    // The lists stay where they are; the flag alone says that they no longer count as loaded.
    case 'Unload':
      return { ...state, record: { ...state.record, loaded: 'nothing' } }

    case 'LoadAllData': {
      const rows = action.data[MainModuleName]?.settings ?? []
      // Starts from the initial values and not from state.setting, so a setting without a row in
      // this load falls back to its default instead of keeping its earlier value.
      const setting = applySettingRows(modules, initialValues(modules, 'settingFields'), rows)
      return {
        // The user of these lists must be known even when the settings could not be read.
        setting: withValue(setting, { module: MainModuleName, fieldKey: 'userId' }, action.userId),
        running: state.running,
        record: {
          loaded: action.loaded,
          lists: action.data,
          unreadable: action.unreadable,
          leftOut: action.leftOut,
        },
      }
    }

    case 'AddEarlier':
      return { ...state, record: { ...action.lists.reduce(addEarlier, state.record), loaded: 'all' } }

    case 'SaveRecords': {
      const { record } = state
      // A saved setting lives in two places, as a row in the list and as a value in the setting
      // slice, and both must change in the same step.
      const holdsSettings = action.module === MainModuleName && action.fieldKey === 'settings'
      const list = saveRecords(record.lists[action.module]?.[action.fieldKey] ?? [], action)
      return {
        setting: holdsSettings ? applySettingRows(modules, state.setting, action.records) : state.setting,
        running: state.running,
        record: { ...record, lists: withValue(record.lists, action, list) },
      }
    }

    // Only running values can have changed while the command was being written.
    case 'Commit':
      return { ...action.draft, running: state.running }

    case 'UpdateRunningState':
      return { ...state, running: withValue(state.running, action, action.value) }
  }
}

function initialValues(modules: Modules, catalogue: 'settingFields' | 'runningFields'): ByModule<Values> {
  return Object.fromEntries(
    modules.map((module) => [
      module.name,
      Object.fromEntries(module[catalogue].map((field) => [field.key, getInitialValue(field)])),
    ]),
  )
}

/**
 * Copies the path down to one field, so the other modules and fields keep their identity. A module
 * without an entry yet gets one, since spreading undefined adds nothing.
 */
function withValue<T>(slice: ByModule<Readonly<Record<string, T>>>, { module, fieldKey }: FieldAddress, value: T) {
  return { ...slice, [module]: { ...slice[module], [fieldKey]: value } }
}

function applySettingRows(modules: Modules, slice: ByModule<Values>, rows: readonly BaseRecord[]): ByModule<Values> {
  // The list "settings" holds setting rows and nothing else.
  return (rows as readonly SettingRecord[]).reduce((values, row) => {
    // A row whose module or field is not in the catalogue is passed over. If two rows name the
    // same field, the later one wins.
    const field = modules.find(({ name }) => name === row.module)?.settingFields.find(({ key }) => key === row.fieldKey)
    return field ? withValue(values, row, readSetting(field, row.value)) : values
  }, slice)
}

function addEarlier(record: RecordSlice, earlier: EarlierList): RecordSlice {
  const { module, fieldKey, records } = earlier
  // A list without its earlier part is emptied, the latest records included, and its key is noted
  // once. leftOut stays as it was, for it counts damage in the other lists.
  if (!records || record.unreadable.includes(fieldKey)) {
    const unreadable = [...new Set([...record.unreadable, fieldKey])]
    return { ...record, lists: withValue(record.lists, earlier, []), unreadable }
  }
  const list = records.concat(record.lists[module]?.[fieldKey] ?? [])
  return { ...record, lists: withValue(record.lists, earlier, list), leftOut: record.leftOut + earlier.leftOut }
}

function saveRecords(list: readonly BaseRecord[], { records, replacedIds }: SaveAction): BaseRecord[] {
  // With list ids 1, 2, 3, replacedIds 1 and 2 and a new record 4, the result is 3, 4.
  if (replacedIds.length > 1) {
    const replaced = new Set(replacedIds)
    return list.filter(({ id }) => !replaced.has(id)).concat(records)
  }
  // Nearly every save comes this way. To stay fast with ten years of records, it does not search for a new one.
  const saved = list.concat(records)
  // Searches the old list from its end, so a new record that bears the same id is not found by
  // mistake; the index also fits the copy, as the new records come after. Replacing 7 in 5, 7, 9
  // gives place 1 and the order 5, 9, 7. The check below matters, because splice at -1 would take
  // out the last record.
  const place = replacedIds.length ? list.findLastIndex(({ id }) => id === replacedIds[0]) : -1
  if (place >= 0) saved.splice(place, 1)
  return saved
}
