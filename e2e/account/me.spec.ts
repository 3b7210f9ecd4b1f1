import sharp from 'sharp'

import type { ShareContent } from '@/platform/share-sheet/types'

import { seriousFindings } from '../controls/showroom'
import { expect, test } from '../phone'
import { answer, button, dialog, tab } from '../phone/controls'
import type { PhoneOptions } from '../phone/Phone'
import { row } from '../settings/steps'

for (const os of ['android', 'ios'] as const) {
  test(`on ${os} she shares the application's card, once she has said yes`, async ({ phone }) => {
    const page = await phone.start({ history: {}, os })
    const shared = async () => (await phone.standIn<{ shared: ShareContent[] }>('standIn.shareSheet'))?.shared
    await tab(page, 'Me').tap()
    await button(page, 'Share App').tap()
    await answer(page, 'share the App link', 'Cancel')

    const download = page.waitForEvent('download')
    await button(page, 'Share App').tap()
    await answer(page, 'share the App link')
    const picture = sharp(await (await download).path())
    expect(await picture.metadata()).toMatchObject({ format: 'png', width: 780, height: 1170 })
    expect((await picture.stats()).entropy).toBeGreaterThan(1)

    const title = os === 'ios' ? undefined : 'Quorvane Period Tracker, an ad-free period tracker app!'
    expect(await shared()).toEqual([{ url: expect.stringMatching(/Quorvane-\d+\.png$/), title }])
  })
}

test('the sixth tap on the version uploads her records', async ({ phone }) => {
  const page = await phone.start({ history: { periods: ['2026-03-01'] } })
  const uploads = () => phone.userActions.filter(({ action }) => action === 'UploadDebugInfo')
  await tab(page, 'Me').tap()
  for (let taps = 0; taps < 5; taps++) await row(page, 'Version').tap()
  expect(await seriousFindings(page)).toEqual([])
  expect(uploads()).toEqual([])

  phone.network.drop('saveUserAction', { times: 1 })
  await row(page, 'Version').tap()
  const alert = page.getByRole('alertdialog')
  await expect(alert).toContainText('Network connection failed')
  await button(alert, 'OK').tap()

  for (let taps = 0; taps < 6; taps++) await row(page, 'Version').tap()
  await expect(dialog(page, 'Debug Info')).toContainText(`ID: ${String(await phone.setting('userUUID'))}`)
  await phone.pressBack()
  await answer(page, 'internal debugging', 'Confirm')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  expect(uploads().at(-1)).toMatchObject({ args: expect.stringContaining('2026-03-01') })
})

test('each legal page opens under its title, and going back first undoes a link', async ({ phone }) => {
  const page = await phone.start({ history: {}, locale: 'zh_CN' })
  const document = page.frameLocator('iframe')
  const title = document.getByRole('heading', { level: 1 }).first()
  await tab(page, '我').tap()
  for (const name of ['服务协议', '儿童个人信息保护规则', '收集个人信息清单', '向第三方（SDK）共享个人信息清单']) {
    await button(page, name).tap()
    await expect(page.getByRole('heading', { name })).toBeVisible()
    await expect(title).toHaveText(name)
    await button(page, '返回').tap()
    await expect(page.locator('iframe')).toHaveCount(0)
  }

  await button(page, '隐私政策').tap()
  // The screen takes no touches while it slides in. A tap within the frame would not wait for that.
  await button(page, '返回').tap({ trial: true })
  await document.getByRole('link').tap()
  await expect(title).toHaveText('收集个人信息清单')
  await title.tap()
  await phone.pressBack()
  await expect(title).toHaveText('隐私政策')
  await page.goBack()
  await expect(page.locator('iframe')).toHaveCount(0)
})

test('a changed privacy policy is announced at each start until she reads it or declines', async ({ phone }) => {
  const history = { settings: { scAcceptState: { privacyVersion: '1.0.0' } } }
  const expectNoted = () => expect.poll(() => phone.setting('scAcceptState')).toEqual({ privacyVersion: '2.0.0' })

  let page = await phone.start({ history })
  await answer(page, 'Privacy Policy Updated', 'Later')
  await phone.restart()
  await answer(page, 'Privacy Policy Updated')
  await expect(page.frameLocator('iframe').getByRole('heading', { name: 'Privacy Policy' })).toBeVisible()
  await expectNoted()

  page = await phone.start({ history })
  await answer(page, 'Privacy Policy Updated', "Don't Remind")
  await expectNoted()

  page = await phone.start({ history: {} })
  await expectNoted()
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

for (const [phoneKind, options, packages, texts, buttons] of [
  ['the Google channel', { channel: 'google' }, ['com.sina.weibo'], /^(?!.*微博)/, [/feedback@/]],
  ['a phone without the networks', {}, [], /请.*关注/, []],
  ['a phone with both', {}, ['com.weico.international', 'com.xingin.xhs'], /点击/, [/微博/, /小红书/]],
  ['a vivo phone', { brand: 'vivo' }, ['com.xingin.xhs'], /微博/, [/feedback@/, /小红书/]],
] satisfies [string, PhoneOptions, string[], RegExp, RegExp[]][]) {
  test(`the ways to the makers in Chinese, for ${phoneKind}`, async ({ phone }) => {
    const standIns = { 'standIn.links': { packages } }
    const page = await phone.start({ history: {}, locale: 'zh_CN', standIns, ...options })
    await tab(page, '我').tap()
    await expect(row(page, 'APP备案号')).toHaveCount('channel' in options ? 0 : 1)
    await row(page, '联系我们').tap()
    await expect(page.getByRole('dialog').getByRole('button')).toHaveText([...buttons, '知道啦'])
    await expect(page.getByRole('dialog')).toHaveText(texts)
  })
}

test('she writes an e-mail and finds the contact dialog again; rating the application is remembered', async ({
  phone,
}) => {
  const page = await phone.start({ history: {}, standIns: { 'standIn.links': { packages: ['com.huawei.appmarket'] } } })
  const opened = async () => (await phone.standIn<{ opened: unknown[] }>('standIn.links'))?.opened
  await tab(page, 'Me').tap()
  await row(page, 'Contact Us').tap()
  await row(page, 'Email').tap()
  await expect.poll(opened).toEqual([{ url: 'mailto:feedback@example.com?subject=Quorvane%20Period%20Tracker&body=' }])
  await answer(page, 'Follow on Weibo')

  await row(page, 'Rate Us').tap()
  await button(page.getByRole('dialog'), 'OK').tap()
  await expect.poll(() => phone.setting('badgeStates')).toMatchObject({ praise: { okVersion: '5.5.0' } })
})
