import { useState } from 'react'
import { View } from 'react-native'

import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useService } from '@/framework/store/hooks'
import { BottomBtn } from '@/framework/ui/buttons/BottomBtn'
import { useListSelectDlg, useSelectDateDlg } from '@/framework/ui/dialogs/DialogHooks'
import { GroupMenuList } from '@/framework/ui/group-menu/GroupMenuList'
import type { GroupMenuItem } from '@/framework/ui/group-menu/MenuItem'
import { BaseStyles } from '@/resources/BaseStyles'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { importButton } from '../importButton'

/** Corrects the first day and the length of one recognised period. Only OK hands them back. */
export function ImagePeriodImportEdit({ navigation, route }: ScreenProps<'ImagePeriodImportEdit'>) {
  const { t } = useTrans()
  const { record, memberKey, onConfirm } = route.params
  const periods = useService('PeriodService')
  const [dateDialog, askDate] = useSelectDateDlg({ noFuture: true })
  const [listDialog, showList] = useListSelectDlg()
  const [beginDate, setBeginDate] = useState(record.beginDate)
  const [days, setDays] = useState(record.days)

  function selectStartDate() {
    askDate(t('ai.periodStartDate'), DateTimeUtil.parseDateStr(beginDate), (date) => {
      setBeginDate(DateTimeUtil.getFormatDate(date))
      setDays(Math.min(days, periods.getMaxImportDays(memberKey)))
    })
  }

  function selectDays() {
    const maxDays = periods.getMaxImportDays(memberKey)
    showList({
      title: t('ai.periodDuration'),
      data: Array.from({ length: maxDays }, (_, index) => ({ value: index + 1, label: `${index + 1}` })),
      value: Math.min(days, maxDays),
      unit: t('setting.dayUnit'),
      onConfirm: setDays,
    })
  }

  function confirm() {
    if (!navigation.isFocused()) return
    onConfirm({ beginDate, endDate: DateTimeUtil.addDaysStr(beginDate, days - 1), days })
    navigation.goBack()
  }

  const items: GroupMenuItem[] = [
    {
      key: 'beginDate',
      icon: getBaseIcon('lineal-black', 'calendar-start'),
      title: t('ai.periodStartDate'),
      info: beginDate,
      action: selectStartDate,
    },
    {
      key: 'days',
      icon: getBaseIcon('lineal-black', 'calendar'),
      title: t('ai.periodDuration'),
      info: `${days} ${t('setting.dayUnit', { count: days })}`,
      action: selectDays,
    },
  ]

  return (
    <View style={BaseStyles.basePage}>
      <GroupMenuList groups={[{ key: 'period', items }]} />
      <BottomBtn title={t('dlg.ok')} btnStyle={importButton()} onPress={confirm} />
      {dateDialog}
      {listDialog}
    </View>
  )
}
