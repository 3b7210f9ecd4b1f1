import { StyleSheet, View } from 'react-native'

import { PregnancyStartSource } from '@/domain/cycle/phases'
import { GroupMenu } from '@/framework/ui/group-menu/GroupMenu'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { RoundTick } from '@/framework/ui/tick/RoundTick'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { getStartDate } from './startDates'

const METHODS = {
  explicit: { title: 'home.explicitDateMethod', label: 'home.startDateLabel', icon: 'calendar', note: null },
  dueDate: {
    title: 'home.dueDateMethod',
    label: 'home.dueDateLabel',
    icon: 'tick-calendar-red',
    note: 'home.dueDateDesc',
  },
  lmp: {
    title: 'home.lmpDateMethod',
    label: 'home.lmpDateLabel',
    icon: 'calendar-start-white',
    note: 'home.lmpDateDesc',
  },
} as const

interface DateMethodSectionProps {
  method: PregnancyStartSource
  date: string
  isChosen: boolean
  onChoose: () => void
  onChangeDate: () => void
}

/** One way of giving the start: the line that chooses it, and the card with its date. */
export function DateMethodSection({ method, date, isChosen, onChoose, onChangeDate }: DateMethodSectionProps) {
  const { t } = useTrans()
  const { title, label, icon, note } = METHODS[method]
  const row = {
    icon: getBaseIcon('lineal-color', icon),
    title: t(label),
    titleLines: 3,
    info: date,
    action: onChangeDate,
  }
  return (
    <View>
      <Touchable role="radio" checked={isChosen} onPress={onChoose} style={styles.line}>
        <RoundTick ticked={isChosen} />
        <View style={styles.titles}>
          <VeltoText style={styles.title}>{t(title)}</VeltoText>
          {method !== PregnancyStartSource.Explicit && (
            <VeltoText style={styles.start}>
              {`${t('home.calculatedStartDateLabel')} ${getStartDate(method, date)}`}
            </VeltoText>
          )}
        </View>
      </Touchable>
      <GroupMenu
        items={[{ ...row, flexSide: 'left' }]}
        style={styles.card}
        footerComponent={
          note && (
            // Only widens the target of the row above, which is the one that screen readers get.
            <Touchable role="none" tabIndex={-1} activeOpacity={1} onPress={onChangeDate} style={styles.noteBox}>
              <VeltoText style={styles.note}>{t(note)}</VeltoText>
            </Touchable>
          )
        }
      />
    </View>
  )
}

const styles = StyleSheet.create({
  line: { ...BaseStyles.flexRowLeft, minHeight: 48, gap: 8, padding: 4 },
  titles: { ...BaseStyles.flexRowAdjust, flex: 1, flexWrap: 'wrap', columnGap: 12 },
  title: { ...getFont('Font-14B-Black20'), textAlign: 'left' },
  start: { ...getFont('Font-12N-Gray55'), textAlign: 'left' },
  card: { marginTop: 0, paddingHorizontal: 20 },
  noteBox: {
    justifyContent: 'center',
    minHeight: 60,
    paddingVertical: 10,
    borderTopWidth: 1,
    borderTopColor: getColor('Gray-15'),
  },
  note: { ...getFont('Font-12N-Gray50'), textAlign: 'left' },
})
