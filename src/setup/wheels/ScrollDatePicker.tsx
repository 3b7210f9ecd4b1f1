/*
 * Lets her pick a date with wheels for year, month and day, divided by dashes. `useDateWheels`
 * supplies what each wheel shows and does; the limits are fixed here, and the caller only gives
 * the date and takes the changes.
 */
import { StyleSheet, View } from 'react-native'

import { type DateWheelsProps, useDateWheels } from '@/framework/ui/pickers/useDateWheels'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'

import { SetupScrollPicker } from './SetupScrollPicker'

/**
 * Less than the wheel's default of 2, so that four digits of a year fit: 21 × 1.3 gives a font
 * size of 27.3 instead of 42.
 */
const SCALE = 1.3

/** A day of the last ten years. */
export function ScrollDatePicker(props: Pick<DateWheelsProps, 'date' | 'onDateChange'>) {
  const { year, month, day } = useDateWheels({ ...props, noFuture: true, postYears: 10 })
  return (
    <View style={styles.row}>
      <SetupScrollPicker {...year} scaleFactor={SCALE} width={92} />
      <View style={styles.dash} />
      <SetupScrollPicker {...month} scaleFactor={SCALE} />
      <View style={styles.dash} />
      <SetupScrollPicker {...day} scaleFactor={SCALE} />
    </View>
  )
}

const styles = StyleSheet.create({
  row: { ...BaseStyles.flexRowCenter, gap: 6 },
  dash: { width: 8, height: 3, borderRadius: 1.5, backgroundColor: getColor('Blue-50') },
})
