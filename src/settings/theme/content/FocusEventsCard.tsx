import { useNavigation } from '@react-navigation/native'
import { StyleSheet, View } from 'react-native'

import type { FocusEvent } from '@/domain/members/MemberSetting'
import { Theme } from '@/domain/theme/Theme'
import { useMemberSetting } from '@/engine/members/memberHooks'
import type { Navigation } from '@/framework/navigation/pages'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { getCommIcon, getThemeMarkerIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { getShownFocusEvents, getSlotNameKey } from '../focus/focusSlots'
import { Card, CardTitle } from '../parts/Card'
import { SampleDay } from '../parts/SampleDay'
import { useIfWritable } from './useIfWritable'

const SLOT_NUMBERS = [1, 2, 3] as const

export function FocusEventsCard({ memberKey }: { memberKey: string }) {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const focusEvents = getShownFocusEvents(useMemberSetting(memberKey))
  const ifWritable = useIfWritable(memberKey)

  return (
    <Card>
      <View style={styles.header}>
        <CardTitle>{t('setting.focusEvents')}</CardTitle>
        <MyImage source={getCommIcon('flag-gray')} style={styles.flag} />
        <VeltoText style={getFont('Font-11N-Gray55')}>{t('setting.bottomOfDate')}</VeltoText>
      </View>
      <View style={BaseStyles.flexRow}>
        {SLOT_NUMBERS.map((number, slotIndex) => (
          <Slot
            key={number}
            number={number}
            event={focusEvents[slotIndex]}
            onPress={() => ifWritable(() => navigation.navigate('SelectFocusEvent', { memberKey, slotIndex }))}
          />
        ))}
      </View>
    </Card>
  )
}

interface SlotProps {
  number: (typeof SLOT_NUMBERS)[number]
  event: FocusEvent | null | undefined
  onPress: () => void
}

function Slot({ number, event, onPress }: SlotProps) {
  const { t } = useTrans()
  const slotName = t(`setting.focusEventSlot${number}`)
  if (!event?.eventType) {
    return (
      <Touchable style={styles.slot} onPress={onPress}>
        <MyImage source={getCommIcon('small-red-add')} style={styles.add} />
        <VeltoText style={getFont('Font-12N-Gray55')}>{slotName}</VeltoText>
      </Touchable>
    )
  }

  const nameKey = getSlotNameKey(event)
  const name = nameKey ? t(nameKey) : ''
  return (
    <Touchable label={`${slotName}, ${name}`} style={styles.slot} onPress={onPress}>
      <SampleDay color={Theme.Red} frame="@rect" number={number}>
        <MyImage source={getThemeMarkerIcon(event.iconKey || 'flag-pink')} style={styles.marker} />
      </SampleDay>
      <VeltoText numberOfLines={2} style={getFont('Font-12B-Black20')}>
        {name}
      </VeltoText>
    </Touchable>
  )
}

const styles = StyleSheet.create({
  header: { ...BaseStyles.flexRowLeft, gap: 4, marginBottom: 16 },
  flag: { width: 10, height: 10 },
  slot: { flex: 1, alignItems: 'center', gap: 12, paddingHorizontal: 2 },
  add: { width: 32, height: 32 },
  marker: { position: 'absolute', bottom: -7, width: 7, height: 7 },
})
