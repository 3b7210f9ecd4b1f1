import { test } from 'vitest'

import { startPhone } from './NativePhone'
import { PHONES } from './phones'

test.for(PHONES)('$os, $size: the lock screen, the re-login, and the prompt after the last try', async (options) => {
  const passLock = { on: true, password: null, errorCount: 4 }
  const phone = await startPhone({ ...options, history: { settings: { passLock } } })
  await phone.check('Lock screen')

  void phone.services.LockService.checkPasssword('1234')
  await phone.settle()
  await phone.check('Lock used up')
  await phone.tap('Login to Unlock')
  await phone.check('Re-login')
})
