import { useState } from 'react'
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'

import { BaseStyles } from '@/resources/BaseStyles'
import { getBaseColor } from '@/resources/colors'
import { getBaseFont } from '@/resources/fonts'
import { getCommIcon } from '@/resources/pictures/IconRegistry'

import { MyImage } from '../image/MyImage'
import { VeltoText } from '../text/VeltoText'
import { firstCharacter } from './firstCharacter'

/**
 * The keys also form the end of the icon names, as in "avatar-pink" or "member-blue", so renaming
 * one changes which icon is asked for.
 */
const TINTS = {
  pink: { background: getBaseColor('Pink-10'), accent: getBaseColor('Pink-50') },
  blue: { background: getBaseColor('Blue-10'), accent: getBaseColor('Blue-40') },
}

export interface AvatarProps {
  name: string
  /** The address of a picture, which then fills the circle. */
  uri?: string | null
  isMale?: boolean
  isShared?: boolean
  size?: number
  /** False shows a person icon in place of the name's first character. */
  showName?: boolean
  style?: StyleProp<ViewStyle>
}

/** The round badge of a person. Screen readers pass it by, since the name stands beside it. */
export function Avatar({ name, uri, isMale, isShared, size = 40, showName = true, style }: AvatarProps) {
  // Holds the address that failed and not a mere flag, so a different uri gets its own attempt
  // without a reset.
  const [failedUri, setFailedUri] = useState<string>()
  const tint = isMale ? 'blue' : 'pink'
  const { background, accent } = TINTS[tint]
  const circle = [styles.circle, square(size), { borderRadius: size / 2, backgroundColor: background }]

  if (uri && uri !== failedUri) {
    return (
      <View style={[circle, style]}>
        <MyImage
          source={{ uri, cache: 'force-cache' }}
          resizeMode="cover"
          style={square(size)}
          onError={() => setFailedUri(uri)}
        />
      </View>
    )
  }

  // Size 50 still takes the smaller font; 51 takes the larger. The colour in the font is replaced
  // by the tint's accent.
  const font = getBaseFont(size > 50 ? 'Font-20B-Pink40' : 'Font-14B-Pink40')
  return (
    <View aria-hidden style={[circle, { borderWidth: 1, borderColor: accent }, style]}>
      {showName ? (
        <VeltoText allowFontScaling={false} style={[font, { color: accent }]}>
          {firstCharacter(name)}
        </VeltoText>
      ) : (
        <MyImage source={getCommIcon(`${isShared ? 'member' : 'avatar'}-${tint}`)} style={square(size / 2 - 1)} />
      )}
    </View>
  )
}

const square = (size: number) => ({ width: size, height: size })

const styles = StyleSheet.create({
  circle: { ...BaseStyles.flexColumnCenter, overflow: 'hidden' },
})
