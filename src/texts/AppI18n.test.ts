import { expect, test } from 'vitest'

import { translation as frameworkTable } from '@/framework/i18n/FrameworkI18n'
import type { Entry, TextTable } from '@/framework/i18n/table'

import { translation as appTable } from './AppI18n'

const tables: TextTable = { ...frameworkTable, ...appTable }
const entries = Object.entries(tables).flatMap(([group, table]) =>
  Object.entries(table).map(([name, entry]) => ({ key: `${group}.${name}`, entry })),
)

const keysWhere = (isFound: (entry: Entry, key: string) => boolean) =>
  entries.filter(({ entry, key }) => isFound(entry, key)).map(({ key }) => key)

/** The placeholders and tags that a wording names, in whatever order and however often. */
const marksOf = (wording: string) => [...new Set(wording.match(/\{\{\w+\}\}|<\/?\d+>/g))].sort().join()

test('no wording is empty', () => {
  expect(keysWhere(({ zh, zh_TW, en }) => !zh || !zh_TW || !en)).toEqual([])
})

test('all languages name the same placeholders and tags, but for a few shorter English texts', () => {
  expect(keysWhere(({ zh, zh_TW }) => marksOf(zh) !== marksOf(zh_TW))).toEqual([])
  expect(keysWhere(({ zh, en }) => marksOf(zh) !== marksOf(en)).sort()).toEqual([
    'ai.imageUsageLimitReached',
    'event.addCustom',
    'event.deleteCustom',
    'event.editCustom',
  ])
})

test('no half-written placeholder or unclosed tag is left to be shown', () => {
  const isBroken = (wording: string) =>
    /[{}]|<\/?\d/.test(wording.replace(/\{\{\w+\}\}/g, '').replace(/<(\d+)>([^<]*)<\/\1>/g, '$2'))
  expect(keysWhere(({ zh, zh_TW, en }) => [zh, zh_TW, en].some(isBroken))).toEqual([])
})

test('every text for one has its partner for other counts', () => {
  const keys = new Set(entries.map(({ key }) => key))
  const hasPartner = (stem: string) => keys.has(`${stem}_other`) || keys.has(stem)
  expect(keysWhere((_, key) => key.endsWith('_one') && !hasPartner(key.slice(0, -4)))).toEqual([])
})

test('no English text holds Chinese characters', () => {
  expect(keysWhere(({ en }) => /\p{Script=Han}/u.test(en))).toEqual([])
})
