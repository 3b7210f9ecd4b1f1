import type { BackKeySource } from './types'

/** Marks an extra history entry. The browser's back uses up this entry instead of leaving the page. */
const SPARE_ENTRY = 'tessamoor-spare'

let listener: (() => boolean) | undefined

function keepSpareEntry() {
  if (history.state !== SPARE_ENTRY) history.pushState(SPARE_ENTRY, '')
}

function onHistoryMove() {
  if (history.state === SPARE_ENTRY) return
  if (listener?.()) keepSpareEntry()
  else history.back()
}

function onKeyDown(event: KeyboardEvent) {
  // While Chinese is being composed, Escape belongs to the input method.
  if (event.key !== 'Escape' || event.isComposing || event.repeat) return
  if (listener?.()) event.preventDefault()
}

export const backKeySource = {
  listen(onPress) {
    listener = onPress
    keepSpareEntry()
    // Adding the same function again does nothing. Text inputs stop their key events from bubbling, hence the capture.
    window.addEventListener('popstate', onHistoryMove)
    window.addEventListener('keydown', onKeyDown, true)
    // Without an earlier page to go to, an unused back uses up the spare entry and stays here.
    window.addEventListener('pointerdown', keepSpareEntry, true)
  },
} satisfies BackKeySource
