/*
 * Times how long a slowed page needs from the tap on "Share" until the picture of the invite code
 * is ready. The question that then appears serves as the sign. Listeners inside the page note both
 * moments, so the test's own round trips do not count.
 */
import { test } from '../e2e/phone'
import { answer, button } from '../e2e/phone/controls'
import { row } from '../e2e/settings/steps'
import { codeDialog } from '../e2e/sharing/steps'
import { slowDown } from './harness/browser'
import { report } from './harness/figures'

test('the picture of an invite code', async ({ phone }) => {
  const page = await phone.start({ history: { account: {} }, density: 3 })
  await button(page, 'Menu').tap()
  await row(page, 'Invite Friends').tap()
  const share = button(codeDialog(page), 'Share')
  await slowDown(page)

  // The question comes when the picture is ready.
  const noted = await share.evaluateHandle((element) => {
    const times = { tapped: 0, ready: 0 }
    element.addEventListener('click', () => (times.tapped = performance.now()))
    new MutationObserver(() => {
      // Later changes find the same text again, and `||=` keeps the first time.
      if (document.body.textContent.includes('share your invite code')) times.ready ||= performance.now()
    }).observe(document.body, { childList: true, subtree: true })
    return times
  })
  await share.tap()
  await answer(page, 'share your invite code', 'Cancel')

  const { tapped, ready } = await noted.jsonValue()
  report({ name: 'The picture of an invite code is ready', value: ready - tapped, unit: 'ms', atMost: 1000 })
})
