import { expect, test } from '../phone'
import { answer, button, tap } from '../phone/controls'

const TITLE = 'Your account has ended'

test('an account that was deleted elsewhere leaves her records to her, to keep or to delete', async ({ phone }) => {
  const page = await phone.start({ history: { account: { sync: true }, periods: [-30, -2] } })
  phone.server.database.run('delete from accounts')
  const notice = page.getByRole('dialog').filter({ hasText: TITLE })
  await expect(notice).toBeVisible({ timeout: 40_000 })

  await tap(notice, 'Delete')
  await answer(page, 'They may be the last copy', 'Cancel')
  expect(await phone.rows('periods_v2')).toHaveLength(2)

  await tap(notice, 'Delete')
  const warning = page.getByRole('dialog').filter({ hasText: 'They may be the last copy' })
  await warning.getByRole('checkbox').tap()
  await button(warning, 'Delete').tap()
  await expect(notice).toHaveCount(0)
  await expect.poll(() => phone.rows('periods_v2')).toEqual([])
})
