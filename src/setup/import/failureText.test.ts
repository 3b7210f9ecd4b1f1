import { expect, test } from 'vitest'

import { t } from '@/texts/AppI18n'

import { failUnopened, getFailureText } from './failureText'

test.each([
  ['No space left on device', 'common.storageFull'],
  ['Could not decode the image', 'ai.photoUnopened'],
] as const)('what she reads of a photo that fails with "%s"', async (message, told) => {
  const read = Promise.reject(new Error(message)).catch(failUnopened).catch(getFailureText)
  expect(await read).toBe(t(told))
})
