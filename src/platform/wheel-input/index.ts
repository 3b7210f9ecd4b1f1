import type { WheelInput } from './types'

export const wheelInput: WheelInput = {
  propsFor: (turn) => ({
    accessible: true,
    accessibilityRole: 'adjustable',
    accessibilityActions: [{ name: 'increment' }, { name: 'decrement' }],
    onAccessibilityAction: ({ nativeEvent }) => turn(nativeEvent.actionName === 'increment' ? 1 : -1),
  }),

  attach: () => () => {},
}
