import { AccessibilityInfo, TextInput } from 'react-native'

import type { Focus } from './types'

export const focus = {
  inertProps: (inert) => ({
    accessibilityElementsHidden: inert,
    importantForAccessibility: inert ? 'no-hide-descendants' : 'auto',
    pointerEvents: inert ? 'none' : 'box-none',
    // A view that is flattened away at times would have its children moved, and lose their scroll positions.
    collapsable: false,
  }),

  remember() {
    // The keyboard of a covered field would hide the layer. It is not brought back unasked.
    const field = TextInput.State.currentlyFocusedInput()
    if (field) TextInput.State.blurTextInput(field)
    return () => {}
  },

  enter: (view) => AccessibilityInfo.sendAccessibilityEvent(view, 'focus'),
} satisfies Focus
