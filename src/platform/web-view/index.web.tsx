import { type SyntheticEvent, useImperativeHandle, useState } from 'react'

import { lendWholeFace } from '../fonts/wholeFaces.web'
import type { WebViewProps } from './types'

/**
 * A frame shares its history with the page, and the browser's back is the application's back key. So the frame follows
 * no link: each page gets a new frame, and `followed` keeps the way back.
 */
export function WebView({ ref, file, title, onNavigate }: WebViewProps) {
  const [followed, setFollowed] = useState<string[]>([])
  const address = followed.at(-1) ?? `/privacy/${file}`

  const go = (links: string[]) => {
    setFollowed(links)
    onNavigate(links.length > 0)
  }
  useImperativeHandle(ref, () => ({ goBack: () => go(followed.slice(0, -1)) }))

  const adopt = ({ currentTarget: frame }: SyntheticEvent<HTMLIFrameElement>) => {
    const page = frame.contentDocument
    if (!page) return
    for (const link of page.querySelectorAll('a')) {
      link.addEventListener('click', (event) => {
        event.preventDefault()
        go([...followed, link.href])
      })
    }
    page.addEventListener('keydown', (event) => window.dispatchEvent(new KeyboardEvent(event.type, event)))
    // Chromium keeps the gaps in a short text that it has once laid out without the font.
    void lendWholeFace(page).then(() => (frame.hidden = false))
  }

  return <iframe key={address} hidden src={address} title={title} onLoad={adopt} style={{ flex: 1, border: 0 }} />
}
