import type { KnownLang } from '../constants'
import type { Entry, TextTable, TextValues } from './table'

const COLUMNS = { zh: 'zh', 'zh-TW': 'zh_TW', en: 'en' } as const satisfies Record<KnownLang, keyof Entry>

function own<Value>(record: Readonly<Record<string, Value>> | undefined, name: string): Value | undefined {
  return record && Object.hasOwn(record, name) ? record[name] : undefined
}

export function findEntry(table: TextTable, key: string, count?: TextValues[string]): Entry | undefined {
  const dot = key.indexOf('.')
  const group = dot < 0 ? undefined : own(table, key.slice(0, dot))
  const name = key.slice(dot + 1)
  if (count === undefined) return own(group, name)
  // One rule for all languages, because Chinese too has a wording for exactly one: "每天" beside "每3天".
  return own(group, name + (count === 1 ? '_one' : '_other')) ?? own(group, name)
}

export function wordingOf(entry: Entry, language: KnownLang): string {
  return entry[COLUMNS[language]]
}

export function fillPlaceholders(wording: string, values: TextValues | undefined): string {
  return wording.replace(/\{\{(\w+)\}\}/g, (_, name: string) => String(values?.[name] ?? ''))
}
