/*
 * Provides the two boxes that step through time, one by years and one by months, each with an
 * arrow on both sides of a text that opens a dialog. Both rest on the same inner box, which knows
 * nothing of dates and reports just a step of -1 or 1, or a press on the text. The year box leaves
 * its logic to useYearChoice, while the month box works on the filter's monthTime itself. Each
 * renders its dialog beside the box, since the hook that opens the dialog also hands out its
 * element.
 */
import { StyleSheet, View } from 'react-native'

import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { useToday } from '@/framework/store/hooks'
import { useSelectDateDlg } from '@/framework/ui/dialogs/DialogHooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { useChangeFilter, useIsNarrow, useStatFilter } from '../statHooks'
import { useYearChoice } from './useYearChoice'

/** The year of the year calendar. */
export function YearBox() {
  const { t } = useTrans()
  // Bound to calendarYear, so stepping here leaves the filter's eventYear as it is.
  const { year, label, chooseYear, stepYear, yearDialog } = useYearChoice('calendarYear')
  return (
    <>
      <StepBox
        text={`${year}`}
        labels={[t('a11y.previousYear'), label, t('a11y.nextYear')]}
        onStep={stepYear}
        onChoose={chooseYear}
      />
      {yearDialog}
    </>
  )
}

/** The month of the water chart. */
export function MonthBox() {
  const { t } = useTrans()
  const today = useToday()
  // Until a month is chosen, today stands in, and the box follows the current month.
  const time = useStatFilter().monthTime || today
  const changeFilter = useChangeFilter()
  const [monthDialog, showDialog] = useSelectDateDlg({ hideDays: true })
  const text = DateTimeUtil.getFormatDate(time, true, true, false, '.')
  const title = t('dlg.selectMonth')
  // A step starts from the monthTime of the filter it is handed, not from the time of this render,
  // and falls back to today in the same way as the text does. The dialog opens at the month shown
  // and stores its date as a time in milliseconds.
  return (
    <>
      <StepBox
        text={text}
        labels={[t('a11y.previousMonth'), `${title}, ${text}`, t('a11y.nextMonth')]}
        onStep={(step) =>
          changeFilter(({ monthTime }) => ({ monthTime: DateTimeUtil.addMonths(monthTime || today, step) }))
        }
        onChoose={() => showDialog(title, time, (date) => changeFilter({ monthTime: date.getTime() }))}
      />
      {monthDialog}
    </>
  )
}

interface StepBoxProps {
  text: string
  /**
   * Spoken names of the three buttons. The order counts, as StepBox takes them apart by position.
   */
  labels: [previous: string, choose: string, next: string]
  onStep: (step: number) => void
  onChoose: () => void
}

function StepBox({ text, labels: [previous, choose, next], onStep, onChoose }: StepBoxProps) {
  // The hook is the left operand, so it runs at each render. Just the two arrows shrink on a
  // narrow screen, from 40 to 30; the text in the middle keeps its minimum width.
  const step = [styles.button, useIsNarrow() && styles.narrow]
  return (
    <View style={styles.box}>
      <Touchable label={previous} style={[step, styles.previous]} onPress={() => onStep(-1)}>
        <MyImage source={getBaseIcon('fill', 'triangle-left-gray50')} style={styles.arrow} />
      </Touchable>
      <Touchable label={choose} style={styles.button} onPress={onChoose}>
        <VeltoText style={getFont('Font-12B-Black20')}>{text}</VeltoText>
      </Touchable>
      <Touchable label={next} style={[step, styles.next]} onPress={() => onStep(1)}>
        <MyImage source={getBaseIcon('fill', 'triangle-right-gray50')} style={styles.arrow} />
      </Touchable>
    </View>
  )
}

const styles = StyleSheet.create({
  box: { ...BaseStyles.flexRowCenter, height: 28, borderRadius: 9, backgroundColor: getColor('Gray-08') },
  // The buttons reach beyond the box, above, below and outward, to be large enough for a thumb.
  button: { ...BaseStyles.flexRowCenter, minWidth: 40, height: 40 },
  narrow: { minWidth: 30 },
  previous: { marginLeft: -8, paddingLeft: 4 },
  next: { marginRight: -8, paddingRight: 4 },
  arrow: { width: 8, height: 8 },
})
