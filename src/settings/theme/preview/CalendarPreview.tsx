import { StyleSheet, View } from 'react-native'

import { useRead, useSetting } from '@/framework/store/hooks'
import { CalendarDay, DayIndicator } from '@/screens/home'

import { getPreviewDays } from './previewDays'

const dayAt = (index: number) => new Date(2026, 4, 15 + index).getTime()

export function CalendarPreview({ memberKey }: { memberKey: string }) {
  const theme = useSetting('theme')
  const days = useRead((app) =>
    getPreviewDays(app.MemberService.getMemberSetting(memberKey), app.PeriodService.isFertilityAvailable(memberKey)),
  )

  return (
    <>
      <View style={styles.days}>
        {days.map((marking, index) => (
          <CalendarDay
            key={index}
            dateTime={dayAt(index)}
            marking={marking}
            theme={theme}
            width={32}
            height={32}
            gap={{ x: 18, y: Infinity }}
            markerStyle={marking.fertilityMarker || marking.periodMarker ? styles.chance : undefined}
          />
        ))}
      </View>
      <DayIndicator theme={theme} memberKey={memberKey} style={styles.legend} />
    </>
  )
}

const styles = StyleSheet.create({
  // Leaves room for three digits between two days, and behind the last.
  days: { flexDirection: 'row', width: 306, marginRight: 10 },
  // A chance has the colour of its day, and would melt into it.
  chance: { left: 33 },
  legend: { alignSelf: 'stretch', marginTop: 10 },
})
