import { StyleSheet, View } from 'react-native'

import { VeltoText } from '@/framework/ui/text/VeltoText'
import { numberOptions, range } from '@/framework/ui/wheel/PickerOption'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import { changeDigit, getDigitWheels, type NumberLimits } from './digits'
import { SetupScrollPicker } from './SetupScrollPicker'

interface NumberPickerProps extends NumberLimits {
  value: number
  unit: string
  /** `turn` replaces one digit. The owner applies it to its latest value, and passes the result back. */
  onValueChange: (turn: (latest: number) => number) => void
}

/** A number below a thousand, digit by digit. The wheels stand in the middle wherever that leaves room for the unit. */
export function NumberPicker({ value, unit, onValueChange, ...limits }: NumberPickerProps) {
  const { t } = useTrans()
  const wheels = getDigitWheels(value, limits)
  return (
    <View style={BaseStyles.flexRowCenter}>
      <View style={styles.side} />
      <View style={[BaseStyles.flexRow, { gap: wheels.length > 2 ? 10 : 30 }]}>
        {wheels.map(({ place, digit, lowest, highest }) => (
          <SetupScrollPicker
            key={place}
            label={t(place === 1 ? 'a11y.ones' : place === 10 ? 'a11y.tens' : 'a11y.hundreds')}
            options={numberOptions(range(lowest, highest))}
            value={digit}
            onChange={(chosen) => onValueChange((latest) => changeDigit(latest, place, chosen, limits))}
          />
        ))}
      </View>
      <VeltoText allowFontScaling={false} style={[styles.side, styles.unit]}>
        {unit}
      </VeltoText>
    </View>
  )
}

const styles = StyleSheet.create({
  side: { flex: 1 },
  unit: { ...getFont('Font-16B-Blue50'), minWidth: 50, textAlign: 'left', transform: [{ translateX: 12 }] },
})
