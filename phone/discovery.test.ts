import { expect, test } from 'vitest'

import { otherApps } from './modules/links'
import { startPhone } from './NativePhone'
import { PHONES } from './phones'

test.for(PHONES)('$os, $size: an application, its screenshots and its store page', async (options) => {
  const phone = await startPhone({ ...options, history: {} })
  const { packages, schemes, opened } = phone.kept(otherApps)
  packages.push('com.huawei.appmarket')
  schemes.push('itms-apps')

  await phone.tap('Discovery', 'tab')
  await phone.tap(/^Quorvane Water/)
  await phone.tap('Screenshot 1')
  await phone.tap('Next')
  await phone.check('Screenshot viewer')
  await phone.dismiss()
  await phone.tap('Quorvane Water', 'button')
  await phone.tap('Download in App Store')
  await phone.check('Leaving for the store')
  await phone.tap('OK')
  expect(opened).toEqual([expect.stringMatching(options.os === 'ios' ? /id=12$/ : /id=com.harrowdel.water$/)])
})

test.for(PHONES)('$os, $size: an update with a long text, and the move to a new application', async (options) => {
  const phone = await startPhone({ ...options, history: {} })
  phone.kit.network.answer('checkNewAppInfo', { appInfo: { appName: 'Next', packageName: 'a.next', appId: '41' } })
  const updateInfo = { targetVersion: '9', title: 'Version 9', content: 'Faster\n'.repeat(60) }
  phone.kit.network.answer('checkAppUpdate', { updateInfo })
  await phone.restart()
  await phone.check('Update')
  await phone.tap('Skip This Version')

  await phone.restart()
  await phone.check('New application')
  await phone.tap('OK')
  await phone.check('New application, signing in')
  await phone.tap('Download Only')
})
