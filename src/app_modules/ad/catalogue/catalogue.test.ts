import { expect, test } from 'vitest'

import { KnownLang } from '@/framework/constants'
import { getFixedT as getAppT } from '@/texts/AppI18n'

import { getFixedT } from '../AdI18n'
import { getLocalScreens } from './appPictures'
import { parseStyledText } from './parseStyledText'
import { AppGroups, MaternalAppKey, VeltoApps } from './VeltoApps'

test.each([
  ['', []],
  ['a[black]b[/black]c', [{ text: 'a' }, { text: 'b', style: 'black' }, { text: 'c' }]],
  ['a[blue]b', [{ text: 'a' }, { text: '[blue]' }, { text: 'b' }]],
  ['a[red]b[black]c[/black]', [{ text: 'a' }, { text: '[red]b[black]c[/black]' }]],
  ['[black][red]a[/red][/black]', [{ text: '[red]a[/red]', style: 'black' }]],
  ['a[b', [{ text: 'a[b' }]],
])('the styled text %j', (text, segments) => expect(parseStyledText(text)).toEqual(segments))

test('every application is in one group', () => {
  expect(AppGroups.flatMap(({ appKeys }) => appKeys).sort()).toEqual(VeltoApps.map(({ appKey }) => appKey).sort())
})

test.each(Object.values(KnownLang))('every application has its page in %s', (language) => {
  const t = getFixedT(language)
  for (const { appKey } of VeltoApps) {
    const detail = t(`ad.${appKey}Detail`)
    const segments = parseStyledText(detail)
    expect(segments.filter(({ style }) => style === 'red')).toEqual([{ text: t(`ad.${appKey}Name`), style: 'red' }])
    expect(segments.filter(({ text }) => text.includes('['))).toEqual([])
    expect(detail.length).toBeGreaterThanOrEqual(120)
    expect(getLocalScreens(appKey, language)).toHaveLength(5)
  }
  expect(getAppT(language)('setting.maternalModeDesc')).toContain(t(`ad.${MaternalAppKey}Name`))
})
