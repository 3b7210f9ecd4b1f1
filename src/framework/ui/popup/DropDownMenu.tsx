/*
 * Draws a button and, once it is pressed, floats the children near it over the screen. A press
 * first measures the button in the window, and only that callback makes the popup visible, so the
 * anchor is fresh at each opening. The menu's own size comes from its layout, which needs it
 * rendered before it can be placed; `placeMenu` then turns anchor, size and window into offsets.
 * Closing goes through `hide`, whether the popup or the owner's ref asks for it.
 */
import { useImperativeHandle, useRef, useState, type ReactNode, type Ref } from 'react'
import { StyleSheet, View, type StyleProp, type TextStyle, type ViewInstance, type ViewStyle } from 'react-native'
import { useSafeAreaFrame, useSafeAreaInsets } from 'react-native-safe-area-context'

import { BaseStyles } from '@/resources/BaseStyles'
import { getBaseFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import type { Picture } from '@/resources/pictures/Picture'

import { MyImage } from '../image/MyImage'
import { VeltoText } from '../text/VeltoText'
import { Touchable } from '../touch/Touchable'
import { placeMenu, type Display, type Frame, type Size } from './placeMenu'
import { Popup, type PopupTouches } from './Popup'

export interface DropDownMenuHandle {
  hide(): void
}

interface DropDownMenuProps extends PopupTouches {
  ref?: Ref<DropDownMenuHandle>
  text: string
  textStyle?: StyleProp<TextStyle>
  icon?: Picture
  arrowIcon?: Picture
  style?: StyleProp<ViewStyle>
  menuStyle?: StyleProp<ViewStyle>
  disabled?: boolean
  onShow?: () => void
  onDismiss?: () => void
  children: ReactNode
}

/** A button that opens its children as a floating menu, which is kept inside the window. */
export function DropDownMenu(props: DropDownMenuProps) {
  // `popupProps` keeps `onDismiss` and the two touch handlers, which go to `Popup` as they are. A
  // new prop that is not taken out here would travel there too.
  const { ref, text, textStyle, icon, arrowIcon, style, menuStyle, disabled, onShow, children, ...popupProps } = props
  const button = useRef<ViewInstance>(null)
  const [visible, setVisible] = useState(false)
  const [anchor, setAnchor] = useState<Frame>()
  // Outlives a closing, so a later opening starts with the last size and is visible at once. If
  // the content has changed by then, `onLayout` brings the new size and the menu is placed again.
  const [menuSize, setMenuSize] = useState<Size>()
  const display: Display = { ...useSafeAreaFrame(), ...useSafeAreaInsets() }
  const hide = () => setVisible(false)
  useImperativeHandle(ref, () => ({ hide }))

  function open() {
    button.current?.measureInWindow((x, y, width, height) => {
      setAnchor({ x, y, width, height })
      setVisible(true)
      onShow?.()
    })
  }

  // Until it has been measured, the menu lies invisible in the top left corner, where it has room for its full size.
  const position = anchor && menuSize ? placeMenu(anchor, menuSize, display) : { left: 0, top: 0 }

  // `styles.unseen` stands last in the menu's style, so an opacity in `menuStyle` cannot reveal
  // the menu before it is placed. It hides by opacity because the view must still be laid out to
  // report its size.
  return (
    <>
      <Touchable
        ref={button}
        expanded={visible}
        disabled={disabled}
        hitSlop={10}
        style={[BaseStyles.flexRowLeft, style]}
        onPress={open}
      >
        {icon ? <MyImage source={icon} style={styles.icon} /> : null}
        <VeltoText numberOfLines={1} style={[styles.text, textStyle]}>
          {text}
        </VeltoText>
        {!disabled && (
          <MyImage source={arrowIcon ?? getBaseIcon('fill', 'triangle-down-gray50')} style={styles.arrow} />
        )}
      </Touchable>
      <Popup {...popupProps} visible={visible} position={position} label={text} onClose={hide}>
        <View
          style={[styles.menu, { maxWidth: display.width }, menuStyle, !menuSize && styles.unseen]}
          onLayout={({ nativeEvent }) => setMenuSize(nativeEvent.layout)}
        >
          {children}
        </View>
      </Popup>
    </>
  )
}

const styles = StyleSheet.create({
  icon: { width: 22, height: 22, marginRight: 5 },
  text: { ...getBaseFont('Font-16B-Black20'), maxWidth: 120, flexShrink: 1 },
  arrow: { width: 8, height: 8, marginLeft: 3 },
  menu: { ...BaseStyles.baseBoxGray, ...BaseStyles.floatingBox, overflow: 'hidden' },
  unseen: { opacity: 0 },
})
