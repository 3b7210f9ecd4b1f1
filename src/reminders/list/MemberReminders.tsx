import { StyleSheet, View } from 'react-native'

import type { MemberRecord } from '@/domain/records'
import { useCurrentMemberKey, useMemberName } from '@/engine/members/memberHooks'
import { useRead } from '@/framework/store/hooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { Switch } from '@/framework/ui/switch/Switch'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { MemberHead } from '@/members'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import type { Reminder } from '../catalogue/Reminder'
import { AddButton } from '../parts/AddButton'
import { Card } from '../parts/Card'
import { describeReminder } from './describeReminder'

interface RowActions {
  onSwitch: (reminder: Reminder, on: boolean) => void
  onOpen: (reminder: Reminder) => void
}

interface MemberRemindersProps extends RowActions {
  member: MemberRecord
  onAdd: () => void
}

/** One member's block of the list. */
export function MemberReminders({ member, onAdd, ...actions }: MemberRemindersProps) {
  const { t } = useTrans()
  const reminders = useRead((app) => app.NotifyService.getMemberReminders(member.recordKey))
  const ownerName = useRead((app) => app.MemberService.getMemberOwnerName(member))
  const name = useMemberName(member)
  const isCurrent = useCurrentMemberKey() === member.recordKey
  const label = ownerName ? `${name} @ ${ownerName}` : name

  return (
    <View role="group" aria-label={label}>
      <View style={styles.member}>
        <MemberHead member={member} size={24} showName={false} />
        <VeltoText role="heading" numberOfLines={1} style={styles.name}>
          {label}
        </VeltoText>
        {isCurrent && (
          <View style={styles.tag}>
            <VeltoText style={styles.tagText}>{t('setting.current')}</VeltoText>
          </View>
        )}
      </View>
      <Card
        items={[]}
        headerComponent={reminders.map((reminder) => (
          <ReminderRow key={reminder.key} reminder={reminder} {...actions} />
        ))}
        footerComponent={<AddButton title={t('notify.addNotifyItem')} ruled={false} onPress={onAdd} />}
      />
    </View>
  )
}

function ReminderRow({ reminder, onSwitch, onOpen }: RowActions & { reminder: Reminder }) {
  const { t } = useTrans()
  const { title, subtitle } = describeReminder(reminder, t)
  return (
    <View style={styles.row}>
      <Switch label={title} value={reminder.on} onValueChange={(on) => onSwitch(reminder, on)} />
      <Touchable onPress={() => onOpen(reminder)} style={styles.opener}>
        <View style={styles.texts}>
          <VeltoText numberOfLines={2} style={styles.title}>
            {title}
          </VeltoText>
          <VeltoText style={styles.subtitle}>{subtitle}</VeltoText>
        </View>
        <MyImage source={getBaseIcon('fill', 'angle-arrow-right')} style={styles.arrow} />
      </Touchable>
    </View>
  )
}

const styles = StyleSheet.create({
  member: { ...BaseStyles.flexRowLeft, gap: 8, marginTop: 22, paddingHorizontal: LayoutConstants.boxMargin + 6 },
  name: { ...getFont('Font-14B-Black20'), flex: 1, textAlign: 'left' },
  tag: { paddingHorizontal: 8, paddingVertical: 2, borderRadius: 9, backgroundColor: getColor('Green-40') },
  tagText: getFont('Font-10B-White'),
  row: { ...BaseStyles.flexRowLeft, gap: 14, borderBottomWidth: 1, borderBottomColor: getColor('Gray-15') },
  opener: { ...BaseStyles.flexRowLeft, flex: 1, gap: 8, minHeight: 60, paddingVertical: 12 },
  texts: { flex: 1, gap: 2 },
  title: { ...getFont('Font-13B-Black20'), textAlign: 'left' },
  subtitle: { ...getFont('Font-12N-Gray55'), textAlign: 'left' },
  arrow: { width: 14, height: 14 },
})
