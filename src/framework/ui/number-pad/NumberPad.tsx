import { type ImageSourcePropType, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'

import { getBaseColor } from '@/resources/colors'
import { getBaseFont } from '@/resources/fonts'
import { getIcon } from '@/resources/pictures/FrameworkIcons'

import { type FrameworkTextKey, useTrans } from '../../i18n/FrameworkI18n'
import { DialogError } from '../dialogs/DialogBody'
import { MyImage } from '../image/MyImage'
import { VeltoText } from '../text/VeltoText'
import { HapticUtil } from '../touch/HapticUtil'
import { Touchable } from '../touch/Touchable'
import { useAnnouncement } from '../useAnnouncement'
import { allowsDecimals, type EntryRules, type NumberEntry, type PadKey } from './numberEntry'

export interface NumberPadLook {
  showSign?: boolean
  numberColor?: string
  backspaceImage?: ImageSourcePropType
}

interface NumberPadProps extends NumberPadLook {
  entry: NumberEntry
  rules: EntryRules
  onKey: (key: PadKey) => void
}

const KEY_NAMES: Partial<Record<PadKey, FrameworkTextKey>> = {
  '.': 'a11y.decimalPoint',
  AC: 'a11y.clear',
  backspace: 'a11y.backspace',
  '+/-': 'a11y.changeSign',
}

export function NumberPad({ entry, rules, onKey, showSign, numberColor, backspaceImage }: NumberPadProps) {
  const { t } = useTrans()
  const shown = entry.numbers || (rules.canEmpty ? '' : '0')
  useAnnouncement(shown && [shown, rules.unit].join(' ').trim(), { onlyChanges: true })
  const rows: PadKey[][] = [
    ['7', '8', '9'],
    ['4', '5', '6'],
    ['1', '2', '3'],
    [allowsDecimals(rules) ? '.' : 'AC', '0', 'backspace'],
  ]
  return (
    <View style={styles.pad}>
      <View style={styles.row}>
        {showSign && <Key name="+/-" onKey={onKey} style={styles.signKey} />}
        <View accessible role="status" style={styles.entry}>
          <VeltoText numberOfLines={1} style={[styles.number, numberColor ? { color: numberColor } : undefined]}>
            {shown}
          </VeltoText>
          {rules.unit ? <VeltoText style={styles.unit}>{rules.unit}</VeltoText> : null}
        </View>
      </View>
      <DialogError>{entry.error && t(entry.error)}</DialogError>
      <View style={styles.keys}>
        {rows.map((row, index) => (
          <View key={index} style={styles.row}>
            {row.map((name) => (
              <Key key={name} name={name} onKey={onKey} backspaceImage={backspaceImage} style={styles.padKey} />
            ))}
          </View>
        ))}
      </View>
    </View>
  )
}

interface KeyProps extends Pick<NumberPadProps, 'onKey' | 'backspaceImage'> {
  name: PadKey
  style: StyleProp<ViewStyle>
}

function Key({ name, onKey, backspaceImage, style }: KeyProps) {
  const { t } = useTrans()
  const spoken = KEY_NAMES[name]
  return (
    <Touchable
      label={spoken && t(spoken)}
      hitSlop={4}
      onPressIn={() => HapticUtil.feedback()}
      onPress={() => onKey(name)}
      style={[styles.key, style]}
    >
      {name === 'backspace' ? (
        <MyImage source={backspaceImage ?? getIcon('input-backspace')} style={styles.backspace} />
      ) : (
        <VeltoText style={styles.keyText}>{name}</VeltoText>
      )}
    </Touchable>
  )
}

const GREY = getBaseColor('Gray-10')

const styles = StyleSheet.create({
  pad: { alignSelf: 'stretch', padding: 20 },
  row: { flexDirection: 'row', gap: 10 },
  entry: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 8,
    minHeight: 36,
    paddingHorizontal: 12,
    borderRadius: 8,
    backgroundColor: GREY,
  },
  number: { ...getBaseFont('Font-20B-Red40'), flexShrink: 1 },
  unit: getBaseFont('Font-14B-Black20'),
  keys: { gap: 8 },
  key: { alignItems: 'center', justifyContent: 'center', borderRadius: 8, backgroundColor: GREY },
  padKey: { flex: 1, minHeight: 32 },
  signKey: { width: 36 },
  keyText: getBaseFont('Font-14B-Black40'),
  backspace: { width: 26, height: 26 },
})
