/*
 * Shows a row of thumbnails that scrolls sideways, with a hint below, and owns the state of the
 * full-size viewer. A tap stores the place and opens the viewer, which then reports swipes and
 * arrow taps back into the same index.
 */
import { useState } from 'react'
import { ScrollView, StyleSheet } from 'react-native'

import { MyImage } from '@/framework/ui/image/MyImage'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import type { Picture } from '@/resources/pictures/Picture'

import { useTrans } from '../AdI18n'
import { ScreenshotViewer } from './ScreenshotViewer'

/** A strip of thumbnails, each of which opens the viewer. */
export function Screenshots({ screens }: { screens: readonly Picture[] }) {
  const { t } = useTrans()
  const { isLongScreen } = useLayout()
  const [index, setIndex] = useState(0)
  // Kept apart from the index, so closing leaves the index alone and the viewer goes on showing
  // the same picture while it fades out.
  const [isViewing, setViewing] = useState(false)

  // React applies both updates in one render, so the viewer opens on the tapped picture and not
  // first on the previous one.
  function showImage(place: number) {
    setIndex(place)
    setViewing(true)
  }

  return (
    <>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        style={[styles.strip, { marginTop: isLongScreen ? 50 : 30 }]}
        contentContainerStyle={styles.row}
      >
        {screens.map((screen, place) => (
          <Touchable
            key={place}
            label={t('ad.screenshot', { number: place + 1 })}
            style={styles.frame}
            onPress={() => showImage(place)}
          >
            <MyImage source={screen} resizeMode="stretch" style={styles.thumbnail} />
          </Touchable>
        ))}
      </ScrollView>
      <VeltoText style={styles.hint}>{t('ad.swipeTips')}</VeltoText>
      <ScreenshotViewer
        screens={screens}
        visible={isViewing}
        index={index}
        onIndexChange={setIndex}
        onClose={() => setViewing(false)}
      />
    </>
  )
}

/**
 * A frame is as high as its thumbnail and two borders, 175 + 2 = 177, which fits into the strip's
 * 180. Without flexGrow: 0 the scroll view could stretch beyond that height.
 */
const styles = StyleSheet.create({
  strip: { flexGrow: 0, height: 180 },
  row: { alignItems: 'center', gap: 12, paddingHorizontal: LayoutConstants.pageMargin },
  frame: { overflow: 'hidden', borderWidth: 1, borderRadius: 10, borderColor: getColor('Gray-20') },
  thumbnail: { width: 81, height: 175 },
  hint: { ...getFont('Font-12N-Gray50'), marginTop: 12, marginHorizontal: 10 },
})
