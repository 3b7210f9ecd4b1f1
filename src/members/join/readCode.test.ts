import { expect, test } from 'vitest'

import { KnownLang } from '@/framework/constants'
import { getFixedT } from '@/texts/AppI18n'

import { readCode } from './readCode'

const invitations = Object.values(KnownLang).map((language) =>
  getFixedT(language)('member.quorvaneInviteCode', { appName: 'App', inviteCode: 'ACDE3479' }),
)

test.each([...invitations, ' ACDE3479', 'ACDE 3479\n', 'ACDE34799'])('the code is found in %j', (text) => {
  expect(readCode(text)).toBe('ACDE3479')
})
