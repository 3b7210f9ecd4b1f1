/*
 * Draws the round-edged button that leads back to today, flush with the right edge of its parent.
 * It stays mounted all the time: the visible prop only moves it in or out with a spring and
 * switches whether it can be reached. The press itself is left to the caller.
 */
import { StyleSheet } from 'react-native'
import Animated, { useAnimatedStyle, withSpring } from 'react-native-reanimated'

import { KnownLang } from '@/framework/constants'
import { MyImage } from '@/framework/ui/image/MyImage'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { focus } from '@/platform/focus'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getCommIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

/**
 * Also the room that HomeIndex has the day indicator keep free at the side.
 */
export const TODAY_BUTTON_SIZE = 36
// Without overshoot, which would tear the button off the edge.
const SPRING = { duration: 300, dampingRatio: 1 }

/** Slides in from the right edge while another day than today is selected. */
export function TodayButton({ visible, onPress }: { visible: boolean; onPress: () => void }) {
  const { t, language } = useTrans()
  // Hidden, it is shifted by 72, twice its width, which puts it wholly past the edge.
  const slid = useAnimatedStyle(() => ({
    transform: [{ translateX: withSpring(visible ? 0 : 2 * TODAY_BUTTON_SIZE, SPRING) }],
  }))
  // Being mounted while out of sight, it must also be hidden from screen readers and made inert.
  return (
    <Animated.View aria-hidden={!visible} style={[styles.place, slid]} {...focus.inertProps(!visible)}>
      <Touchable label={t('a11y.backToToday')} hitSlop={4} style={styles.button} onPress={onPress}>
        <MyImage source={getCommIcon(language === KnownLang.en ? 'back-today-en' : 'back-today')} style={styles.icon} />
      </Touchable>
    </Animated.View>
  )
}

/**
 * Only the left corners are rounded, since the right side touches the edge.
 */
const styles = StyleSheet.create({
  place: { position: 'absolute', right: 0, bottom: 8 },
  button: {
    ...BaseStyles.flexRowCenter,
    width: TODAY_BUTTON_SIZE,
    height: TODAY_BUTTON_SIZE,
    borderTopLeftRadius: TODAY_BUTTON_SIZE / 2,
    borderBottomLeftRadius: TODAY_BUTTON_SIZE / 2,
    backgroundColor: getColor('Green-40'),
  },
  icon: { width: 28, height: 28 },
})
