import { Touchable, type TouchableProps } from './Touchable'

/** Takes the taps that no control inside it takes. It is no control itself: screen readers and keys pass it by. */
export function TouchCatcher({ style, ...props }: TouchableProps) {
  return (
    <Touchable
      role="none"
      accessible={false}
      tabIndex={-1}
      activeOpacity={1}
      style={[{ cursor: 'auto', outlineWidth: 0 }, style]}
      {...props}
    />
  )
}
