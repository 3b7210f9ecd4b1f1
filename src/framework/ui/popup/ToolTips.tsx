import { useImperativeHandle, useState, type ReactNode, type Ref } from 'react'

import { Popup, type PopupPosition, type PopupTouches } from './Popup'

export interface ToolTipsHandle {
  /** Replaces whatever is showing. `onDismiss` runs once the popup has faded out. */
  show(position: PopupPosition, component: ReactNode, onDismiss?: () => void): void
  hide(): void
}

interface ToolTipsProps extends PopupTouches {
  ref: Ref<ToolTipsHandle>
  /** The popup's name for screen readers. */
  label?: string
}

interface Shown {
  position: PopupPosition
  component?: ReactNode
  onDismiss?: () => void
}

/** Shows one element at a place in the window, until a touch or the back key closes it. */
export function ToolTips({ ref, ...props }: ToolTipsProps) {
  const [visible, setVisible] = useState(false)
  const [shown, setShown] = useState<Shown>({ position: {} })
  const hide = () => setVisible(false)

  useImperativeHandle(ref, () => ({
    show(position, component, onDismiss) {
      setShown({ position, component, onDismiss })
      setVisible(true)
    },
    hide,
  }))

  return (
    <Popup {...props} visible={visible} position={shown.position} onClose={hide} onDismiss={shown.onDismiss}>
      {shown.component}
    </Popup>
  )
}
