const WIDEST_PHONE = 520

export function needsPhoneFrame(): boolean {
  return window.self === window.top && window.innerWidth > WIDEST_PHONE
}

/** Shows the page inside itself, in a frame the size of a phone. That frame is then the application's window. */
export function showPhoneFrame(title: string): void {
  const frame = document.createElement('iframe')
  frame.src = location.href
  frame.title = title
  frame.onload = () => frame.focus()
  frame.style.cssText = `width: 390px; height: min(844px, 100vh - 32px); border: 0; border-radius: 32px;
    background: #fff; box-shadow: 0 0 0 1px #1f304814, 0 24px 64px #1f304829`
  document.body.style.cssText = 'position: fixed; inset: 0; display: grid; place-content: center; background: #f7f1f3'
  document.body.replaceChildren(frame)
}
