import { expect, test } from 'vitest'

import type { PlantedFault } from './bundle/Planted'
import { startPhone } from './NativePhone'

const FINDINGS: Record<PlantedFault, RegExp> = {
  sound: /^$/,
  shareOfNothing: /A view around button "Go" has no size/,
  strayText: /"Hello" stands outside a text view/,
  squeezedText: /"Hello" has no size/,
  lowField: /textbox "Name" is lower than its letters/,
  silentPicture: /VoiceOver does not read .*"Rabbit"/,
  lostName: /ignores the aria-label "Days"/,
  nameless: /A checkbox has no name/,
  browserStyle: /does not know the style "whiteSpace"/,
  browserLength: /no such length as "10em"/,
  underStatusBar: /under the status bar/,
  underHeader: /under the header/,
  underNavigationBar: /under the navigation bar/,
  noWorklet: /which is no worklet/,
  readBack: /reads a shared value that it has just set/,
  drawnFrom: /uses a shared value while it is drawn/,
}

test.for(Object.entries(FINDINGS))('the checks see what they should in "%s"', async ([fault, finding]) => {
  const phone = await startPhone({ root: 'planted', rootProps: { fault } })
  expect([...phone.faults(), ...phone.problems].join('\n')).toMatch(finding)
  phone.problems.clear()
})
