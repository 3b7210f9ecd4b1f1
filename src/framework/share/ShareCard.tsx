import type { ReactNode, Ref } from 'react'
import { StyleSheet, View, type ViewInstance } from 'react-native'

import { clipped } from '@/platform/visibility'
import { getBaseColor } from '@/resources/colors'
import type { Picture } from '@/resources/pictures/Picture'

import { MyImage } from '../ui/image/MyImage'

/** The same on every phone, however wide its window is. */
export const SHARE_CARD_SIZE = { width: 390, height: 585 }

interface ShareCardProps {
  /** For `DeviceUtil.takeSnapshot`. */
  ref: Ref<ViewInstance>
  picture: Picture
  /** Drawn over the picture. */
  children?: ReactNode
}

/** A picture to be shared. It is laid out, so that it can be captured, but nothing of it is on the screen. */
export function ShareCard({ ref, picture, children }: ShareCardProps) {
  return (
    <View aria-hidden style={styles.hideout}>
      <View ref={ref} collapsable={false} style={styles.card}>
        <MyImage source={picture} resizeMode="stretch" style={styles.picture} />
        {children}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  hideout: { ...clipped, position: 'absolute', left: 0, bottom: 0, width: 0, height: 0, zIndex: -1 },
  card: { ...SHARE_CARD_SIZE, position: 'absolute', left: 0, top: 0, backgroundColor: getBaseColor('White') },
  picture: { ...SHARE_CARD_SIZE, position: 'absolute' },
})
