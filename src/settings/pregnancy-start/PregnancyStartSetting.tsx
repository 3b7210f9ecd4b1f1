import { useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { PregnancyStartSource } from '@/domain/cycle/phases'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useToday } from '@/framework/store/hooks'
import { BottomBtn } from '@/framework/ui/buttons/BottomBtn'
import { useSelectDateDlg } from '@/framework/ui/dialogs/DialogHooks'
import { HeaderBar } from '@/framework/ui/header/HeaderBar'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { useTrans } from '@/texts/AppI18n'

import { DateMethodSection } from './DateMethodSection'
import { getFirstDates, getStartDate, toStartInfo } from './startDates'
import { usePregnancySave } from './usePregnancySave'

/** Fixes the first day of a pregnancy: outright, from the due date, or from the last period. */
export function PregnancyStartSetting({ navigation, route: { params } }: ScreenProps<'PregnancyStartSetting'>) {
  const { t } = useTrans()
  const today = DateTimeUtil.getFormatDate(useToday())
  const [source, setSource] = useState(params?.source ?? PregnancyStartSource.Explicit)
  const [dates, setDates] = useState(() => getFirstDates(source, params?.selectedDate, today))
  const [dateDialog, chooseDate] = useSelectDateDlg({ postYears: 2, noFuture: source !== PregnancyStartSource.DueDate })
  const { dialogs, submitting, save } = usePregnancySave(params?.memberKey, onBack)
  const canConfirm = !submitting && getStartDate(source, dates[source]) <= today

  function onBack() {
    // She may have left while the save was under way.
    if (navigation.isFocused()) navigation.goBack()
  }

  function showDateDialog(method: PregnancyStartSource) {
    setSource(method)
    chooseDate(t('dlg.selectDate'), DateTimeUtil.parseDateStr(dates[method]), (day) =>
      setDates((held) => ({ ...held, [method]: DateTimeUtil.getFormatDate(day.getTime()) })),
    )
  }

  return (
    <View style={BaseStyles.basePage}>
      <HeaderBar title={t('home.pregnancyStartDateTitle')} onBack={onBack} />
      <ScrollView contentContainerStyle={styles.sections}>
        {Object.values(PregnancyStartSource).map((method) => (
          <DateMethodSection
            key={method}
            method={method}
            date={dates[method]}
            isChosen={method === source}
            onChoose={() => setSource(method)}
            onChangeDate={() => showDateDialog(method)}
          />
        ))}
      </ScrollView>
      <BottomBtn
        disabled={!canConfirm}
        btnStyle={!canConfirm && !submitting && styles.refusing}
        onPress={() => save(toStartInfo(source, dates[source]))}
      />
      {dateDialog}
      {dialogs}
    </View>
  )
}

const styles = StyleSheet.create({
  sections: { gap: 12, paddingTop: 10, paddingBottom: 30, paddingHorizontal: LayoutConstants.boxMargin },
  refusing: { backgroundColor: getColor('Gray-30') },
})
