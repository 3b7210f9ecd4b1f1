import { type SyntheticEvent, useImperativeHandle, useState } from 'react'

import type { WebViewProps } from './types'

/**
 * A frame shares its history with the page, whose back is the application's back key. So no link is really followed:
 * the frame is made anew for each page, and the way back is kept here.
 */
export function WebView({ ref, file, title, onNavigate }: WebViewProps) {
  const [followed, setFollowed] = useState<string[]>([])
  const address = followed.at(-1) ?? `/privacy/${file}`

  const go = (links: string[]) => {
    setFollowed(links)
    onNavigate(links.length > 0)
  }
  useImperativeHandle(ref, () => ({ goBack: () => go(followed.slice(0, -1)) }))

  const adopt = ({ currentTarget: { contentDocument: page } }: SyntheticEvent<HTMLIFrameElement>) => {
    if (!page) return
    for (const link of page.querySelectorAll('a')) {
      link.addEventListener('click', (event) => {
        event.preventDefault()
        go([...followed, link.href])
      })
    }
    page.addEventListener('keydown', (event) => window.dispatchEvent(new KeyboardEvent(event.type, event)))
    lendChineseFace(page)
  }

  return <iframe key={address} src={address} title={title} onLoad={adopt} style={{ flex: 1, border: 0 }} />
}

/** A computer may have no Chinese face of its own; see `wholeFaces`. */
function lendChineseFace(page: Document): void {
  const face = [...document.fonts].find(({ family }) => family.includes('-Whole'))
  if (!face) return
  page.fonts.add(face)
  page.body.style.fontFamily = `${getComputedStyle(page.body).fontFamily}, ${face.family}`
}
