import type { ReactNode, Ref } from 'react'
import { Pressable, View, type PressableProps, type StyleProp, type ViewInstance, type ViewStyle } from 'react-native'

import { press } from '@/platform/press'

export interface TouchableProps extends Omit<PressableProps, 'style' | 'children' | 'hitSlop' | 'onPress'> {
  ref?: Ref<ViewInstance>
  /** The name for screen readers and tests; needed when no text inside says it. */
  label?: string
  /** For the roles switch, checkbox and radio. */
  checked?: boolean
  /** For the roles tab and option. */
  selected?: boolean
  /** For a button that opens a menu or unfolds something. */
  expanded?: boolean
  /** The opacity under the finger; 1 for no feedback. */
  activeOpacity?: number
  /** How far beyond each edge a touch still counts. */
  hitSlop?: number
  onPress?: () => void
  style?: StyleProp<ViewStyle>
  children?: ReactNode
}

/** The one pressable view of the application; a button unless `role` says otherwise. */
export function Touchable({
  role = 'button',
  label,
  checked,
  selected,
  expanded,
  disabled,
  activeOpacity = 0.6,
  hitSlop,
  onPress,
  style,
  children,
  ...props
}: TouchableProps) {
  const activate = () => {
    if (!disabled) onPress?.()
  }
  return (
    <Pressable
      role={role}
      aria-label={label}
      aria-checked={checked}
      aria-selected={selected}
      aria-expanded={expanded}
      disabled={disabled}
      hitSlop={hitSlop}
      onPress={activate}
      style={({ pressed }) => [style, pressed && activeOpacity < 1 && { opacity: activeOpacity }]}
      {...press.propsFor(role, activate)}
      {...props}
    >
      {hitSlop && !press.hasHitSlop ? <View style={{ position: 'absolute', inset: -hitSlop }} /> : null}
      {children}
    </Pressable>
  )
}
