/*
 * Draws a grid of applications, three to a row, beneath the page of one of them. The list comes
 * from AdService, and ownKey decides which of two forms an entry takes. Other entries hand their
 * key to onOther at once, while the own entry moves its icon through shared values and calls
 * onSelf from a timer. Both forms end in the same Entry, which draws icon and name.
 */
import { type ComponentProps, useEffect, useRef } from 'react'
import { StyleSheet, View } from 'react-native'
import Animated, { Easing, useAnimatedStyle, useSharedValue, withSequence, withTiming } from 'react-native-reanimated'

import { useRead } from '@/framework/store/hooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'

import { useTrans } from '../AdI18n'
import { appPictures } from '../catalogue/appPictures'
import type { AppKey } from '../catalogue/VeltoApps'

interface AppGridProps {
  /** The application whose page this is. */
  ownKey: string
  onOther: (appKey: AppKey) => void
  /** Runs after a tap on this page's own application, when its icon has stopped moving. */
  onSelf: () => void
}

/**
 * Sideways offsets, played one after another. The five steps share 500 ms, so each takes 100 ms.
 * The last has to be 0, or the icon would come to rest beside its place.
 */
const SHAKE = [5, -5, 5, -5, 0]
const ANSWER_MS = 500
/** A narrow column would break a Chinese word after its first character. */
const BEFORE_CHINESE = / (?=[\u4e00-\u9fff])/

/** The maker's applications, under the page of one of them. */
export function AppGrid({ ownKey, onOther, onSelf }: AppGridProps) {
  const { t } = useTrans()
  const apps = useRead((app) => app.AdService.getVeltoApps('appDetail'))
  // This stays below the hooks, which React must meet in the same order on every render. With no
  // applications, the divider and the heading go too.
  if (!apps.length) return null
  return (
    <View style={styles.section}>
      <View style={styles.divider}>
        <View style={styles.line} />
        <VeltoText role="heading" style={styles.heading}>
          {t('ad.quorvanesApps')}
        </VeltoText>
        <View style={styles.line} />
      </View>
      <View style={styles.grid}>
        {apps.map(({ appKey }) =>
          appKey === ownKey ? (
            <OwnEntry key={appKey} appKey={appKey} onAnswered={onSelf} />
          ) : (
            <Entry key={appKey} appKey={appKey} onPress={() => onOther(appKey)} />
          ),
        )}
      </View>
    </View>
  )
}

/** There is nowhere to go, so its icon shakes and bounces. */
function OwnEntry({ appKey, onAnswered }: { appKey: AppKey; onAnswered: () => void }) {
  const shift = useSharedValue(0)
  const scale = useSharedValue(1)
  const movement = useAnimatedStyle(() => ({ transform: [{ translateX: shift.get() }, { scale: scale.get() }] }))
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  // Leaving the page within the half second cancels the callback, which would otherwise run for a
  // page that is gone.
  useEffect(() => () => clearTimeout(timer.current), [])

  function answer() {
    const half = { duration: ANSWER_MS / 2 }
    shift.set(withSequence(...SHAKE.map((x) => withTiming(x, { duration: ANSWER_MS / SHAKE.length }))))
    // Growing to 1.3 and shrinking back to 1 take 250 ms each, so this ends together with the
    // shake.
    scale.set(withSequence(withTiming(1.3, { ...half, easing: Easing.bounce }), withTiming(1, half)))
    // A second tap restarts the movement, so the wait restarts too, and onAnswered runs once,
    // after the last tap.
    clearTimeout(timer.current)
    timer.current = setTimeout(onAnswered, ANSWER_MS)
  }

  return <Entry appKey={appKey} iconStyle={movement} onPress={answer} />
}

interface EntryProps {
  appKey: AppKey
  iconStyle?: ComponentProps<typeof Animated.View>['style']
  onPress: () => void
}

/**
 * The pattern has no global flag, so just the first space before a Chinese character becomes a
 * line break. A name without such a space stays as it is.
 */
function Entry({ appKey, iconStyle, onPress }: EntryProps) {
  const { t } = useTrans()
  return (
    <Touchable style={styles.entry} onPress={onPress}>
      <Animated.View style={iconStyle}>
        <MyImage source={appPictures[appKey].iconRound} style={styles.icon} />
      </Animated.View>
      <VeltoText style={styles.name}>{t(`ad.${appKey}Name`).replace(BEFORE_CHINESE, '\n')}</VeltoText>
    </Touchable>
  )
}

const MARGIN = 40

const styles = StyleSheet.create({
  section: { marginTop: 40, marginHorizontal: MARGIN },
  divider: { ...BaseStyles.flexRowCenter, gap: 12 },
  line: { flex: 1, height: 1, backgroundColor: getColor('Gray-15') },
  heading: getFont('Font-14B-Gray55'),
  grid: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 20, marginTop: 24 },
  // Less than a third, so that rounding never sends the third column into the next row.
  entry: { width: '33.3%', alignItems: 'center', gap: 8 },
  icon: { width: 60, height: 60 },
  name: { ...getFont('Font-11N-Black20'), paddingHorizontal: 4 },
})
