import { AccessibilityInfo, TextInput } from 'react-native'

import type { Focus } from './types'

export const focus = {
  inertProps: (inert) => ({
    accessibilityElementsHidden: inert,
    importantForAccessibility: inert ? 'no-hide-descendants' : 'auto',
    pointerEvents: inert ? 'none' : 'box-none',
    // If the system removed this view at times, its children would move in the tree and lose their scroll positions.
    collapsable: false,
  }),

  remember() {
    // The keyboard of a covered field would hide the new layer. Afterwards it does not come back by itself.
    const field = TextInput.State.currentlyFocusedInput()
    if (field) TextInput.State.blurTextInput(field)
    return () => {}
  },

  enter: (view) => AccessibilityInfo.sendAccessibilityEvent(view, 'focus'),
} satisfies Focus
