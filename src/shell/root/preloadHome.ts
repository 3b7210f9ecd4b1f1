import { Animated, ScrollView } from 'react-native'
import { usePanGesture } from 'react-native-gesture-handler'
import { withTiming } from 'react-native-reanimated'

import { AppNavigator } from '@/framework/navigation/AppNavigator'
import { LoadingSpinner } from '@/framework/ui/spinner/LoadingSpinner'
import { fetchPicture } from '@/platform/image'
import { getIcon } from '@/resources/pictures/FrameworkIcons'
import { CalendarDay, DayIndicator, HomeIndex } from '@/screens/home'
import { useTrans } from '@/texts/AppI18n'

/** Naming an export runs its module. The light ones come first, while the database still needs the script to open. */
const STEPS = [
  () => HomeIndex,
  () => AppNavigator,
  () => useTrans,
  () => [Animated, ScrollView],
  () => [LoadingSpinner, withTiming],
  () => usePanGesture,
  () => [CalendarDay, DayIndicator],
  // Every other screen has it, so it would hold up the first one that she opens.
  () => fetchPicture(getIcon('button-arrow-back')),
]

/** Runs the heaviest modules of the first screen while the script would otherwise only wait for the database. */
export function preloadHome(step = 0): void {
  setTimeout(() => {
    if (STEPS[step]?.()) preloadHome(step + 1)
  })
}
