import { StyleSheet, View } from 'react-native'

import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getCommIcon } from '@/resources/pictures/IconRegistry'
import { type TextKey, useTrans } from '@/texts/AppI18n'

export interface Choice<Value> {
  value: Value
  name: TextKey
  desc?: TextKey
  /** Drawn in blue on the chosen card, and in grey on the others. */
  icon: 'feeling-sunny' | 'note' | 'member' | 'backup-cloud' | 'avatar' | 'child'
}

interface ChoiceCardsProps<Value> {
  label: string
  choices: readonly Choice<Value>[]
  value: Value
  onChange: (value: Value) => void
}

export function ChoiceCards<Value>({ label, choices, value, onChange }: ChoiceCardsProps<Value>) {
  const { t } = useTrans()
  return (
    <View role="radiogroup" aria-label={label} style={styles.cards}>
      {choices.map((choice) => (
        <ChoiceCard
          key={choice.name}
          name={t(choice.name)}
          desc={choice.desc && t(choice.desc)}
          icon={choice.icon}
          isChosen={choice.value === value}
          onPress={() => onChange(choice.value)}
        />
      ))}
    </View>
  )
}

interface ChoiceCardProps extends Pick<Choice<unknown>, 'icon'> {
  name: string
  desc?: string
  isChosen: boolean
  onPress: () => void
}

export function ChoiceCard({ name, desc, icon, isChosen, onPress }: ChoiceCardProps) {
  return (
    <Touchable
      role="radio"
      checked={isChosen}
      activeOpacity={0.8}
      style={[styles.card, isChosen && styles.chosen]}
      onPress={onPress}
    >
      <MyImage source={getCommIcon(`${icon}-${isChosen ? 'blue' : 'gray'}`)} style={styles.icon} />
      <View style={styles.texts}>
        <VeltoText style={[styles.name, isChosen && styles.blue]}>{name}</VeltoText>
        {desc ? <VeltoText style={[styles.desc, isChosen && styles.blue]}>{desc}</VeltoText> : null}
      </View>
      <Tick ticked={isChosen} />
    </Touchable>
  )
}

export function Tick({ ticked }: { ticked: boolean }) {
  return <MyImage source={getCommIcon(ticked ? 'tick-blue' : 'tick-gray')} style={styles.tick} />
}

const styles = StyleSheet.create({
  cards: { gap: 14 },
  card: { ...BaseStyles.flexRowLeft, ...BaseStyles.baseBoxWhite, minHeight: 88, padding: 14, gap: 12 },
  chosen: { borderColor: getColor('Blue-30'), backgroundColor: getColor('Blue-10') },
  icon: { width: 32, height: 32 },
  texts: { flex: 1, gap: 2 },
  name: { ...getFont('Font-16B-Black20'), textAlign: 'left' },
  desc: { ...getFont('Font-12N-Gray60'), textAlign: 'left' },
  blue: { color: getColor('Blue-50') },
  tick: { width: 20, height: 20 },
})
