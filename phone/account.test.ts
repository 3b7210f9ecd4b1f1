import { expect, test } from 'vitest'

import { newLoginTypeInfo } from '@/domain/account/login'
import { LoginType } from '@/framework/constants'

import { shared } from './modules/sharing'
import { startPhone } from './NativePhone'
import { PHONES } from './phones'
import { flatten, isText, textOf } from './screen/View'

test.for(PHONES)('$os, $size: the shared card, and the dialogs of the Me tab and the account', async (options) => {
  const phone = await startPhone({ ...options, history: { account: {} } })
  await phone.tap('Me', 'tab')
  await phone.tap(/^Share App/)
  await phone.tap('OK')
  expect(phone.kept(shared)).toMatchObject([{ url: expect.stringMatching(/^file:\/\/\/cache\/Quorvane-\d+\.png$/) }])

  await phone.tap(/^Contact Us/)
  await phone.check('Contact')
  await phone.tap('OK')

  await phone.open('UserInfoIndex')
  await phone.tap('Delete Account!')
  await phone.check('Delete account, tick')
  await phone.tap(/(?:)/, 'checkbox')
  await phone.tap('OK')
  await phone.check('Delete account, phrase')
  await phone.type('Enter the text below', 'Please delete my account and all data')
  await phone.tap('OK')
  expect(phone.texts()).toContain('Your account and all data have been successfully deleted!')
})

test('beside a long account, the name of its provider stays on one line', async () => {
  const google = {
    ...newLoginTypeInfo(LoginType.Google),
    isLogin: true,
    userInfo: { displayName: 'Alexandra Papadopoulou' },
  }
  const settings = { loginTypeInfo: { google } }
  const phone = await startPhone({ os: 'ios', size: 'small', history: { account: { provider: 'google' }, settings } })
  await phone.open('UserInfoIndex')
  const heightOf = (text: string) =>
    flatten(phone.screen.root).find((view) => isText(view) && textOf(view) === text)?.box.height
  expect(heightOf('Google Account')).toBe(heightOf('Apple Account'))
})

test.for(PHONES)('$os, $size: what she is asked when her account has ended elsewhere', async (options) => {
  const phone = await startPhone({ ...options, history: { account: { sync: true }, periods: [-3] } })
  phone.kit.server!.database.run('delete from accounts')
  await phone.settle(30_000)
  await phone.check('Account ended')
  await phone.tap('Delete')
  await phone.check('Delete these records')
  await phone.tap('Cancel')
  await phone.tap('Keep')
  expect(phone.texts()).not.toContain('Your account has ended')
  // The refused requests are logged.
  for (const problem of phone.problems) if (problem.includes('unknown accessToken')) phone.problems.delete(problem)
})

test.for([
  { delay: 1000, when: 'before there is a new one' },
  { delay: 5000, when: 'once she has the new one' },
])('Android ends her window while her account is being deleted: she is told $when', async ({ delay }) => {
  const phone = await startPhone({ history: { account: {}, periods: [-3] } })
  await phone.open('UserInfoIndex')
  await phone.tap('Delete Account!')
  await phone.tap(/(?:)/, 'checkbox')
  await phone.tap('OK')
  await phone.type('Enter the text below', 'Please delete my account and all data')
  phone.kit.network.delay('cancelAccount', delay)
  await phone.tap('OK')
  await phone.remakeWindow('old first')
  await phone.settle(delay)
  expect(phone.texts()).toContain('Your account and all data have been successfully deleted!')
  await phone.tap('OK')
  expect([phone.all('dialog'), phone.services.PeriodService.getPeriods()]).toEqual([[], []])
})

test('with her account goes its language, from the message that says so and from all around it', async () => {
  const history = { account: { provider: 'apple' as const }, periods: [-3], settings: { language: 'zh' as const } }
  const phone = await startPhone({ os: 'ios', history })
  // Without an account, this phone has been in use before, in its own language.
  await phone.services.LoginService.logout()
  await phone.services.LoginService.loginByType('apple')
  await phone.settle(3000)

  await phone.open('UserInfoIndex')
  await phone.tap('注销并清除账号！')
  await phone.tap(/(?:)/, 'checkbox')
  await phone.tap('确认')
  await phone.type(/(?:)/, 'Please delete my account and all data')
  await phone.tap('确认')
  expect(phone.texts()).toContain('Your account and all data have been successfully deleted!')
  await phone.tap('OK')
  await phone.open('Index')
  expect(phone.texts().filter((text) => /\p{Script=Han}/u.test(text))).toEqual([])
})

test.for([
  { locale: 'en-US', button: 'Start Over' },
  { locale: 'zh-CN', button: '从头开始' },
  { locale: 'zh-TW', button: '從頭開始' },
])('$locale: she can leave the file that has refused a change of user', async ({ locale, button }) => {
  const phone = await startPhone({ size: 'small', locale, history: { account: {}, periods: [-3] } })
  phone.services.SettingService.updateRunningState('isFileInTheWay', true)
  await phone.settle()
  await phone.check(`Start over ${locale}`)
  await phone.tap(button, 'button')
  await phone.settle()
  const { SettingService: settings, LoginService: login, PeriodService: periods } = phone.services
  expect([settings.isNewInstallation(), login.isLogin(), periods.getPeriods()]).toEqual([true, false, []])
})
