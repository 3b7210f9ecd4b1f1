import type { SystemAlert } from './types'

const STYLES = {
  dialog: 'width:250px;padding:22px 22px 10px;border:0;border-radius:16px;color:#222;font:14px/1.5 system-ui',
  h2: 'margin:0 0 6px;font-size:16px',
  p: 'margin:0 0 10px;white-space:pre-wrap;overflow-wrap:anywhere',
  button: 'float:right;padding:10px 12px;border:0;outline-offset:-4px;background:none;color:#0b6bcb;font:inherit',
}

function element<Tag extends keyof typeof STYLES>(tag: Tag, text = '') {
  const made = document.createElement(tag)
  made.style.cssText = STYLES[tag]
  made.textContent = text
  return made
}

/** The browser's own alert would stop the script, and cannot name its button. */
export const systemAlert: SystemAlert = {
  show(title, message, buttons) {
    const box = Object.assign(element('dialog'), { role: 'alertdialog', ariaLabel: title || message })
    // A computer may have no Chinese font of its own.
    box.style.fontFamily = ['system-ui', ...Array.from(document.fonts, ({ family }) => family)].join()
    if (title) box.append(element('h2', title))
    box.append(element('p', message.trim()))
    for (const { text, onPress } of buttons.toReversed()) {
      box.appendChild(element('button', text)).onclick = () => {
        box.remove()
        onPress?.()
      }
    }
    // Escape is the back key, which closes neither the alert nor what lies under it.
    box.onkeydown = (event) => {
      if (event.key !== 'Escape') return
      event.preventDefault()
      event.stopPropagation()
    }
    document.body.appendChild(box).showModal()
  },
}
