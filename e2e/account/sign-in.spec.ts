import { seriousFindings } from '../controls/showroom'
import { expectHome, noteField, openLog } from '../logging/logging'
import { expect, type Phone, test } from '../phone'
import { answer, button, dialog, radio, tab } from '../phone/controls'
import { Disk } from '../phone/Disk'
import {
  deleteAccount,
  expectSignedIn,
  expectNoHistory,
  openAccount,
  openEmailLogin,
  signInWith,
  signOut,
} from './steps'

const withPeriod = { periods: [-10] }
const ownersOfPeriods = async (phone: Phone) => (await phone.rows('periods_v2')).map((row) => row.user_id)

for (const [os, channel, outcome, offered] of [
  ['android', 'general', 'absent', ['WeChat']],
  ['android', 'google', 'succeed', ['WeChat', 'Google']],
  ['android', 'google', 'absent', ['Google']],
  ['ios', 'general', 'absent', []],
] as const) {
  test(`${os}, ${channel} channel, kits that ${outcome}: she is offered [${offered.join(', ')}]`, async ({ phone }) => {
    const page = await phone.start({ history: {}, os, channel, standIns: { 'standIn.signIn': { outcome } } })
    await openAccount(page)
    await expect(page.getByRole('checkbox')).toBeVisible()
    await expect(button(page, /^Sign in with/)).toHaveText(offered.map((name) => `Sign in with ${name}`))
    await expect(page.getByText('To sync across devices')).toHaveCount(offered.length > 1 ? 1 : 0)
    await expect(page.getByText('No available login method')).toHaveCount(offered.length === 0 ? 1 : 0)
  })
}

test('she agrees, signs in and takes her records along; they stay with the account when she signs out', async ({
  phone,
}) => {
  const page = await phone.start({ history: withPeriod })
  await openAccount(page)
  await button(page, 'Sign in with WeChat').tap()
  await answer(page, 'You need to read and agree')
  expect(await seriousFindings(page)).toEqual([])

  await signInWith(page, 'WeChat')
  await answer(page, 'Do you want to merge', 'Merge')
  await expectSignedIn(page)
  const userId = await phone.setting('userId')
  expect(userId).toBeGreaterThan(0)
  expect(await ownersOfPeriods(phone)).toEqual([userId])
  expect(await seriousFindings(page)).toEqual([])

  await phone.restart()
  await phone.open('UserInfoIndex')
  await signOut(page)
  await expect(page.getByRole('checkbox')).not.toBeChecked()
  await expect(button(page, 'Delete Account!')).toBeHidden()
  expect(await phone.setting('userId')).toBe(0)
  expect(await ownersOfPeriods(phone)).toEqual([userId])
})

test('the back key on the merge question signs her in and leaves the records where they are', async ({ phone }) => {
  const page = await phone.start({ history: withPeriod, channel: 'google' })
  await expectNoHistory(page)
  await openAccount(page)
  await signInWith(page, 'Google')
  await expect(dialog(page, 'Switch Account')).toBeVisible()
  await phone.pressBack()
  await expectSignedIn(page)
  expect(await ownersOfPeriods(phone)).toEqual([0])

  await button(page, 'Back').tap()
  await expect(button(page, 'ada')).toBeVisible()
})

test('a sign-in that is refused, unconfirmed or cannot be stored says so and changes nothing', async ({ phone }) => {
  const page = await phone.start({ history: withPeriod })
  const disk = await Disk.of(page)
  const tryAgain = async () => {
    await button(page, 'Sign in with WeChat').tap()
    await answer(page, 'Need to login')
  }
  await openAccount(page)

  phone.network.refuse('updateLoginInfo', 'closed today', { times: 1 })
  await signInWith(page, 'WeChat')
  await answer(page, '【closed today】')
  const report = { action: 'LoginError', args: '{"loginType":"wechat","error":"closed today"}' }
  await expect.poll(() => phone.userActions).toContainEqual(report)

  phone.network.answer('updateLoginInfo', { userLoginInfo: { loginStatus: { isLogin: false } } }, { times: 1 })
  await tryAgain()
  await answer(page, 'Operation failed')

  await disk.fail('periods_v2')
  await tryAgain()
  await answer(page, 'Do you want to merge', 'Merge')
  await answer(page, 'Operation failed')

  await expect(button(page, 'Not logged in')).toBeVisible()
  await expect(page.getByRole('progressbar')).toHaveCount(0)
  expect(await ownersOfPeriods(phone)).toEqual([0])
})

test('on iOS she binds a second provider, but not one of another account, and cannot unbind the last', async ({
  phone,
}) => {
  const page = await phone.start({ history: {}, os: 'ios' })
  const bindWechat = async () => {
    await button(page, 'Bind WeChat').tap()
    await answer(page, 'Need to login')
  }
  await expectNoHistory(page)
  await openAccount(page)
  await answer(page, 'as much as possible')
  await expect.poll(() => phone.setting('hasShownWechatTips')).toBe(true)
  await signInWith(page, 'Apple')
  await expectSignedIn(page)
  await expect(page.getByText('a****a@example.com')).toBeVisible()
  await expect(button(page, /^Unbind/)).toHaveCount(0)

  phone.network.refuse('updateLoginInfo', '绑定失败：此登录方式已经存在关联账号', { times: 1 })
  await bindWechat()
  await answer(page, 'already associated with an account')

  const release = phone.network.hold('updateLoginInfo')
  await bindWechat()
  await button(page, 'Logout').tap()
  await answer(page, 'Processing, please wait')
  release()
  await expect(button(page, /^Unbind/)).toHaveCount(2)
  await expectSignedIn(page)

  phone.network.drop('updateLoginInfo', { times: 1 })
  await button(page, 'Unbind Apple').tap()
  await answer(page, 'Apple ID')
  await answer(page, 'Operation failed')
  await button(page, 'Unbind Apple').tap()
  await answer(page, 'Apple ID')
  await expect(button(page, 'Bind Apple')).toBeVisible()
  await expect(button(page, /^Unbind/)).toHaveCount(0)
})

test('six taps on the heading lead to the sign-in by e-mail, whose first password then holds', async ({ phone }) => {
  const page = await phone.start({ history: withPeriod })
  const [email, password] = [page.getByLabel('Email Address'), page.getByLabel('Password')]
  await expectNoHistory(page)
  await openAccount(page)
  await openEmailLogin(page)
  await button(page, 'OK').tap()
  await answer(page, 'Please input email address')
  await email.fill(' mia.k@example.org ')
  await email.press('Enter')
  await expect(password).toBeFocused()
  await password.fill('  ')
  await password.press('Enter')
  await answer(page, 'Please input password')
  await password.fill(' open sesame ')
  await password.press('Enter')
  await answer(page, 'Do you want to merge', 'Not Merge')
  await expectSignedIn(page)
  await expect(page.getByText('m****k@example.org')).toBeVisible()
  await expect(button(page, /bind/i)).toHaveCount(0)

  await signOut(page)
  await openEmailLogin(page)
  await email.fill('mia.k@example.org')
  await password.fill('open sesame')
  await button(page, 'OK').tap()
  await answer(page, 'Login Failed')
  await expect(email).toHaveValue('mia.k@example.org')
})

test('deleting the account takes a tick and the exact phrase, and nothing goes unless the server agrees', async ({
  phone,
}) => {
  const page = await phone.start({ history: withPeriod })
  const question = dialog(page, 'Delete Account!')
  const phrase = question.getByRole('textbox')
  const acknowledge = async () => {
    await button(page, 'Delete Account!').tap()
    await button(question, 'OK').tap()
    await question.getByRole('checkbox').tap()
    await button(question, 'OK').tap()
  }
  await openAccount(page)
  await signInWith(page, 'WeChat')
  await answer(page, 'Do you want to merge', 'Merge')
  await expectSignedIn(page)

  phone.network.drop('cancelAccount', { times: 1 })
  await acknowledge()
  await phrase.fill('Please delete my account and all data ')
  await phrase.press('Enter')
  await phone.pressBack()
  await phrase.fill('Please delete my account and all data')
  await button(question, 'OK').tap()
  await answer(page, 'Your account could not be deleted')
  await expectSignedIn(page)
  expect(await ownersOfPeriods(phone)).toHaveLength(1)

  await acknowledge()
  await phrase.fill('請幫我刪除賬號和所有數據')
  await phrase.press('Enter')
  await answer(page, 'successfully deleted')
  await expect(button(page, 'Not logged in')).toBeVisible()
  expect(await ownersOfPeriods(phone)).toEqual([])
  expect(phone.network.sent('cancelAccount')).toHaveLength(2)
})

test('a slow deletion shows that it is under way, and its failure reaches her on another screen', async ({ phone }) => {
  const page = await phone.start({ history: { account: {} } })
  let fail = () => {}
  const failure = new Promise<Response>((_, reject) => (fail = () => reject(new TypeError('offline'))))
  phone.network.intercept('cancelAccount', () => failure)
  await tab(page, 'Me').tap()
  await button(page, 'ada').tap()
  await deleteAccount(page)
  await button(page, 'Back').tap()
  await tab(page, 'Quorvane').tap()

  // On the page's own clock, for longer than a forgotten spinner lasts.
  await page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 5500)))
  await expect(page.getByRole('progressbar')).toBeVisible()
  fail()
  await answer(page, 'Your account could not be deleted')
  await expect(page.getByRole('progressbar')).toHaveCount(0)
})

test('a deletion that she has asked for twice is told once', async ({ phone }) => {
  const page = await phone.start({ history: { account: {} } })
  const release = phone.network.hold('cancelAccount', { times: 1 })
  await tab(page, 'Me').tap()
  for (const _time of ['first', 'second']) {
    await button(page, 'ada').tap()
    await deleteAccount(page)
    await button(page, 'Back').tap()
  }
  release()
  await answer(page, 'successfully deleted')
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test('a deletion whose answer is lost does not count as a failure', async ({ phone }) => {
  const page = await phone.start({ history: { account: {} } })
  await tab(page, 'Me').tap()
  await button(page, 'ada').tap()
  phone.network.loseAnswer('cancelAccount', { times: 1 })
  await deleteAccount(page)
  await expect(page.getByRole('dialog')).toHaveText([/^Your\saccount\shas\sended/])
})

test('after her account has gone she reads that her calendar still reminds her, if it is out of reach', async ({
  phone,
}) => {
  const page = await phone.start({
    history: { account: {}, settings: { calendarId: '1' } },
    standIns: { 'standIn.calendar': { permission: 'denied', answer: 'denied' } },
  })
  await phone.open('UserInfoIndex')
  await deleteAccount(page)
  await expect(dialog(page, 'Account Deleted')).toContainText('enable the calendar access permission')
})

test('an editor that she opens during a slow sign-in closes when the user changes', async ({ phone }) => {
  const page = await phone.start({ history: { members: [{ name: 'Mia', current: true }] } })
  await expectNoHistory(page)
  const release = phone.network.hold('updateLoginInfo')
  await openAccount(page)
  await signInWith(page, 'WeChat')
  await button(page, 'Back').tap()
  await tab(page, 'Quorvane').tap()
  await openLog(page, 'Notes')
  await noteField(page).fill('Tired')

  release()
  await button(page, 'Merge').tap()
  await expect(noteField(page)).toHaveCount(0)
  await expectHome(page)
})

test('the personalisation that she opens during a slow sign-in goes on with her own calendar', async ({ phone }) => {
  const page = await phone.start({ history: {} })
  await expectNoHistory(page)
  const release = phone.network.hold('updateLoginInfo')
  await openAccount(page)
  await signInWith(page, 'WeChat')
  await phone.open('ThemeSetting', { initKey: 'content' })
  await expect(radio(page, 'Me')).toBeChecked()

  release()
  await expect.poll(() => phone.setting('userId')).toBeTruthy()
  await expect(page.getByRole('progressbar')).toHaveCount(0)
  await radio(page, 'Day of Period').tap()
  await expect(radio(page, 'Day of Period')).toBeChecked()
})
