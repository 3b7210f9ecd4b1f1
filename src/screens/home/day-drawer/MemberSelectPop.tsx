import { ScrollView, StyleSheet, View } from 'react-native'

import type { MemberRecord } from '@/domain/records'
import { useMemberName } from '@/engine/members/memberHooks'
import { useRead } from '@/framework/store/hooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { PopupMenuRow } from '@/framework/ui/popup/PopupMenu'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon, getCommIcon } from '@/resources/pictures/IconRegistry'

interface Choice {
  curMemberKey: string
  onSelect: (recordKey: string) => void
}

interface MemberSelectPopProps extends Choice {
  localMembers: readonly MemberRecord[]
  netMembers: readonly MemberRecord[]
  localTitle: string
  netTitle: string
  addMoreText: string
  /** The room on the screen. If it is too little, the list gets shorter and the button stays. */
  maxHeight: number
  onAddMore: () => void
}

/** The members to choose from: her own, and those that other accounts share with her. */
export function MemberSelectPop(props: MemberSelectPopProps) {
  const { localMembers, netMembers, localTitle, netTitle, addMoreText, maxHeight, onAddMore, ...choice } = props
  const { screenWidth, screenHeight } = useLayout()
  return (
    <View style={[styles.box, { maxHeight, maxWidth: screenWidth * 0.8 }]}>
      <ScrollView bounces={false} showsVerticalScrollIndicator={false} style={{ maxHeight: screenHeight * 0.4 }}>
        <Section title={localTitle} members={localMembers} {...choice} />
        {localMembers.length > 0 && netMembers.length > 0 && <View style={styles.divider} />}
        <Section title={netTitle} members={netMembers} {...choice} />
      </ScrollView>
      <View style={styles.divider} />
      <Touchable style={styles.addMore} onPress={onAddMore}>
        <MyImage source={getBaseIcon('lineal-black', 'circle-add')} style={styles.addIcon} />
        <VeltoText style={styles.addText}>{addMoreText}</VeltoText>
      </Touchable>
    </View>
  )
}

function Section({ title, members, ...choice }: Choice & { title: string; members: readonly MemberRecord[] }) {
  if (!members.length) return null
  return (
    <View role="radiogroup" aria-label={title} style={styles.section}>
      <VeltoText style={styles.title}>{title}</VeltoText>
      {members
        .filter(({ recordKey }) => recordKey)
        .map((member) => (
          <MemberRow key={member.recordKey} member={member} {...choice} />
        ))}
    </View>
  )
}

function MemberRow({ member, curMemberKey, onSelect }: Choice & { member: MemberRecord }) {
  const label = useMemberName(member, true)
  const figure = useRead((app) => (app.MemberService.isFromNetwork(member) ? 'member' : 'avatar'))
  const item = {
    label,
    value: member.recordKey,
    icon: getCommIcon(`${figure}-gray`),
    activeIcon: getCommIcon(member.setting.gender === 'male' ? `${figure}-blue` : `${figure}-pink`),
  }
  return <PopupMenuRow item={item} isCurrent={item.value === curMemberKey} onPress={() => onSelect(item.value)} />
}

const styles = StyleSheet.create({
  box: { ...BaseStyles.baseBoxWhite, ...BaseStyles.floatingBox, width: 190, borderRadius: 15, overflow: 'hidden' },
  section: { paddingHorizontal: 20, paddingTop: 14, paddingBottom: 8 },
  title: { ...getFont('Font-12N-Gray55'), marginBottom: 2, textAlign: 'left' },
  divider: { height: 1, marginHorizontal: 20, backgroundColor: getColor('Gray-15') },
  addMore: { ...BaseStyles.flexRowCenter, height: 52, gap: 8 },
  addIcon: { width: 14, height: 14 },
  addText: getFont('Font-12B-Black20'),
})
