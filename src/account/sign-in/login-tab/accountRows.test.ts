import { expect, test } from 'vitest'

import { startTestApp } from '@/shell/testing/startTestApp'

import { getLoginName } from './accountRows'

test.for([
  ['email', { email: 'ada.l@example.org' }, 'none', 'a****l@example.org'],
  ['apple', { email: 'a@example.org' }, 'none', 'a****a@example.org'],
  ['apple', { email: '@example.org' }, 'none', '@example.org'],
  ['apple', { email: null }, 'none', 'Bound'],
  ['google', { displayName: 'Ada L.' }, 'none', 'Ada L.'],
  ['google', { displayName: { first: 'Ada' } }, 'none', 'Bound'],
  ['google', 'unreadable', 'none', 'Bound'],
  ['wechat', { nickname: 'Ada' }, 'passed', 'Ada'],
  ['wechat', { nickname: 'Ada' }, 'reviewing', '(Nickname under review)'],
  ['wechat', { nickname: 'Ada' }, 'rejected', 'Bound'],
  ['wechat', { nickname: 'Someone else' }, 'passed', 'Bound'],
  ['wechat', null, 'passed', 'Bound'],
] as const)('a %s sign-in with %j, her name %s, reads "%s"', async ([type, providerInfo, nameStatus, text]) => {
  await startTestApp({ history: { settings: { language: 'en' } } })
  expect(getLoginName(type, providerInfo, { name: 'Ada', nameStatus })).toBe(text)
})
