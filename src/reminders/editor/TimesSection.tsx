import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { useSelectTimeDlg } from '@/framework/ui/dialogs/DialogHooks'
import { MenuItem } from '@/framework/ui/group-menu/MenuItem'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { DEFAULT_TIME } from '../catalogue/Reminder'
import { AddButton } from '../parts/AddButton'
import { Card } from '../parts/Card'
import { DeleteBadge } from '../parts/DeleteBadge'
import { SectionTitle } from '../parts/SectionTitle'

interface TimesSectionProps {
  times: readonly string[]
  onChange: (times: string[]) => void
}

export function TimesSection({ times, onChange }: TimesSectionProps) {
  const { t } = useTrans()
  const [isDeleting, setDeleting] = useState(false)
  const [timeDialog, selectTime] = useSelectTimeDlg()

  const onTimePress = (index: number) =>
    selectTime(t('notify.selectTime'), DateTimeUtil.parseNowTimeStr(times[index]), (date) => {
      const chosen = DateTimeUtil.getFormatTime(date, true, true, false)
      onChange(times.map((time, place) => (place === index ? chosen : time)))
    })

  const rows = times.map((time, index) => (
    <View key={index} style={styles.row}>
      <MenuItem
        item={{ icon: getBaseIcon('lineal-black', 'time-9'), title: time, action: () => onTimePress(index) }}
        isFirst={index === 0}
        hideRightArrow={isDeleting}
      />
      {isDeleting && (
        <DeleteBadge
          subject={time}
          onPress={() => onChange(times.filter((_time, place) => place !== index))}
          style={styles.badge}
        />
      )}
    </View>
  ))

  return (
    <>
      <SectionTitle
        title={t('notify.remindTime')}
        isDeleting={isDeleting}
        onToggleDelete={() => setDeleting(!isDeleting)}
      />
      <Card
        items={[]}
        headerComponent={rows}
        footerComponent={
          <AddButton
            title={t('notify.addMoreTime')}
            ruled={times.length > 0}
            onPress={() => onChange([...times, DEFAULT_TIME])}
          />
        }
      />
      {timeDialog}
    </>
  )
}

const styles = StyleSheet.create({
  row: { justifyContent: 'center' },
  badge: { position: 'absolute', right: -4 },
})
