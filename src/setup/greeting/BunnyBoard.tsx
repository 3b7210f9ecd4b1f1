import { StyleSheet, View } from 'react-native'

import { getThemeHomeIcon } from '@/domain/home/homeIcons'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import type { Picture } from '@/resources/pictures/Picture'

const SIZE = 220
/**
 * The edges of the board in the picture, and a line between them where the picture can be cut without a visible seam.
 */
const BOARD_TOP = 112
const BOARD_BOTTOM = 176
const SEAM = 144

/** The bunny of the home screen, holding a board that is as tall as its message needs. */
export function BunnyBoard({ message }: { message: string }) {
  const { bg, fg } = getThemeHomeIcon('bunny')
  return (
    <View style={styles.figure}>
      <Layer picture={bg} />
      <View style={styles.board}>
        <VeltoText style={styles.message}>{message}</VeltoText>
      </View>
      <Layer picture={fg} />
    </View>
  )
}

/** The head and paws keep to the board's upper edge, the feet to its lower one. */
function Layer({ picture }: { picture: Picture | undefined }) {
  return (
    <>
      <View style={[styles.half, styles.upper]}>
        <MyImage source={picture} style={styles.picture} />
      </View>
      <View style={[styles.half, styles.lower]}>
        <MyImage source={picture} style={[styles.picture, { marginTop: -SEAM }]} />
      </View>
    </>
  )
}

const WIDTH = 284

const styles = StyleSheet.create({
  figure: { width: WIDTH, paddingTop: BOARD_TOP, paddingBottom: SIZE - BOARD_BOTTOM },
  half: { position: 'absolute', left: (WIDTH - SIZE) / 2, width: SIZE, overflow: 'hidden' },
  upper: { top: 0, height: SEAM },
  lower: { bottom: 0, height: SIZE - SEAM },
  picture: { width: SIZE, height: SIZE },
  board: {
    justifyContent: 'center',
    minHeight: 112,
    paddingTop: 22,
    paddingBottom: 18,
    paddingHorizontal: 14,
    borderRadius: 24,
    borderWidth: 2,
    borderColor: getColor('Pink-20'),
    backgroundColor: getColor('Pink-10'),
  },
  message: { ...getFont('Font-14B-Black20'), lineHeight: 22 },
})
