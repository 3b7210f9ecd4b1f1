import { plainPicture } from '../import/steps'
import { expect, test } from '../phone'
import { answer, button, dialog, tab } from '../phone/controls'
import { row } from '../settings/steps'
import { expectSignedIn, expectNoHistory, openAccount, signInWith } from './steps'

test('a nickname needs an account, waits for its review, and can be tried again when it is rejected', async ({
  phone,
}) => {
  const page = await phone.start({ history: {}, channel: 'google' })
  const renameAndLookAgain = async (name: string) => {
    await tab(page, 'Basic Info').tap()
    await row(page, 'Nickname').tap()
    await dialog(page, 'Set Nickname').getByRole('textbox').fill(name)
    await answer(page, 'Set Nickname')
    await expect(page.getByText('(Nickname under review)').last()).toBeVisible()
    await expect(row(page, 'Nickname')).toHaveCount(0)
    await expect.poll(() => phone.setting('userInfo')).not.toMatchObject({ nameReviewId: 0 })
    await button(page, 'Back').tap()
    await button(page, '(Nickname under review)').tap()
  }
  await expectNoHistory(page)
  await openAccount(page)
  await tab(page, 'Basic Info').tap()
  await row(page, 'Nickname').tap()
  await answer(page, 'Please log in before')
  await signInWith(page, 'Google')
  await expectSignedIn(page)

  phone.server.reviews.rejected.add('Rude')
  await renameAndLookAgain('Rude')
  await expect(page.getByText('(Nickname rejected)')).toBeAttached()

  await renameAndLookAgain('  Mia ')
  await button(page, 'Back').tap()
  await expect(button(page, 'Mia')).toBeVisible()
})

test('she refreshes her WeChat profile, and is offered a sign-in when that fails', async ({ phone }) => {
  const page = await phone.start({ history: {} })
  const refresh = async () => {
    await button(page, '[Click to refresh avatar]').tap()
    await button(dialog(page, 'Confirm Refresh Avatar'), 'OK').tap()
  }
  await expectNoHistory(page)
  await openAccount(page)
  await signInWith(page, 'WeChat')
  await expectSignedIn(page)
  await button(page, 'Back').tap()
  await button(page, '(Nickname under review)').tap()
  await tab(page, 'Basic Info').tap()

  phone.network.refuse('refreshLoginInfo', 'busy', { times: 1 })
  await refresh()
  await answer(page, '【busy】', 'Cancel')

  const headimgurl = 'https://faces.example.com/ada.jpg'
  const face = await plainPicture(64, 64).toBuffer()
  await page.route(headimgurl, (route) => route.fulfill({ body: face, contentType: 'image/jpeg' }))
  phone.server.signIns.chatProfiles.set('ada', { nickname: 'Ada L.', headimgurl })
  await refresh()
  await answer(page, 'Refresh Success', 'Close')
  await expect(button(page, '[Click to refresh avatar]')).toBeHidden()
  await button(page, 'Back').tap()
  await button(page, '(Nickname under review)').tap()
  await tab(page, 'Basic Info').tap()
  await expect(row(page, 'Nickname')).toContainText('Ada L.')
  // On the Me tab and here, from the phone's own copy.
  await expect(page.locator(`img[src$="${face.toString('base64')}"]`)).toHaveCount(2)

  phone.network.answer('refreshLoginInfo', { needLogin: true }, { times: 1 })
  await refresh()
  await answer(page, 'Need to re-login', 'Sign In')
  await expect.poll(() => phone.network.sent('updateLoginInfo')).toHaveLength(2)
})
