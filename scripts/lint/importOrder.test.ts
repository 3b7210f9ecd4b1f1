/*
 * Runs judgeImport on pairs of an importing file and a specifier: the first table must yield
 * undefined, the second a message that contains the given fragment. The paths are judged as text,
 * so none of them has to exist.
 */
import { expect, test } from 'vitest'

import { judgeImport } from './importOrder.ts'

// '../events/b' from src/engine/cycle joins to src/engine/events/b, which is still in engine, so a
// relative path may stay.
test.each([
  ['src/engine/a.ts', '@/storage/b'],
  ['src/engine/cycle/a.ts', '../events/b'],
  ['src/screens/home/a.ts', '@/members'],
  ['src/shell/AppModule.ts', '@/members/list/b'],
  ['src/storage/a.test.ts', '@/shell/testing/b'],
  ['src/engine/testing/a.ts', '@/shell/testing/b'],
])('%s may import %s', (file, specifier) => {
  expect(judgeImport(file, specifier)).toBeUndefined()
})

// A pair can break two rules: '../engine/b' from storage is relative and also points upward, and
// the fragment shows that the upward rule answers first.
test.each([
  ['src/storage/a.ts', '@/engine/b', 'stands below'],
  ['src/storage/a.ts', '../engine/b', 'stands below'],
  ['src/screens/home/a.ts', '../stats/b', 'through a service'],
  ['src/setup/a.ts', '@/settings/b', 'through a service'],
  ['src/shell/a.ts', '@/members/list/b', 'through a service'],
  ['src/engine/a.ts', '../storage/b', "with '@/storage/b'"],
  ['src/shell/a.ts', './testing/b', 'Test helpers'],
  ['src/shell/a.ts', '../../server/api', 'none of the layers'],
  ['src/utils/a.ts', '@/domain/b', 'none of the layers'],
])('%s may not import %s', (file, specifier, reason) => {
  expect(judgeImport(file, specifier)).toContain(reason)
})
