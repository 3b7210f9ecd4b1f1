/*
 * Starts the application in the page itself or, in a wide window, only puts a phone frame around a
 * second load of it.
 */
import { registerRootComponent } from 'expo'

import { needsPhoneFrame, showPhoneFrame } from './phoneFrame'
import type { Host } from './types'

const SPLASH_FADE_MS = 150

export const host: Host = {
  start(appName, loadRoot) {
    // Inside the frame the window is no longer the topmost, so the application starts there and no
    // further frame is made.
    if (needsPhoneFrame()) showPhoneFrame(appName)
    else registerRootComponent(loadRoot())
  },

  hideSplash() {
    const splash = document.getElementById('splash')
    if (!splash) return
    // While it fades, the splash still covers the page and would catch the first clicks.
    splash.style.pointerEvents = 'none'
    splash.animate({ opacity: 0 }, { duration: SPLASH_FADE_MS, fill: 'forwards' }).onfinish = () => splash.remove()
  },

  restart: () => location.reload(),

  styleSystemBars: () => {},

  setLanguage(language) {
    document.documentElement.lang = language
  },
}
