import type { ReactNode } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import type { MemberRecord } from '@/domain/records'
import { useRead } from '@/framework/store/hooks'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import { MemberHead } from '../MemberHead'

interface RowEnd {
  mark: ReactNode
  /** Given for a row that is one of a choice. */
  checked?: boolean
  label?: string
  onPress: () => void
}

interface MemberRowsProps {
  describe: (member: MemberRecord, name: string) => RowEnd
  /** A further row, below a divider. */
  footer?: ReactNode
}

/** Her own members, and below them those that are shared with her. */
export function MemberRows({ describe, footer }: MemberRowsProps) {
  const { t } = useTrans()
  const { own, shared } = useRead(({ MemberService: members }) => {
    const named = (member: MemberRecord) => ({ member, name: members.getMemberName(member, true) })
    return { own: members.getLocalMembers().map(named), shared: members.getNetMembers().map(named) }
  })

  const renderRows = (rows: typeof own, origin: string) =>
    rows.map(({ member, name }) => (
      <Row
        key={member.recordKey}
        head={<MemberHead member={member} />}
        title={name}
        subTitle={origin}
        {...describe(member, name)}
      />
    ))

  return (
    <ScrollView style={BaseStyles.basePage}>
      <View style={styles.card}>
        {renderRows(own, t('member.localType'))}
        {shared.length > 0 && <View style={styles.divider} />}
        {renderRows(shared, t('member.networkType'))}
        {footer ? <View style={styles.divider} /> : null}
        {footer}
      </View>
    </ScrollView>
  )
}

interface RowProps extends RowEnd {
  head: ReactNode
  title: string
  subTitle: string
}

export function Row({ head, title, subTitle, mark, ...press }: RowProps) {
  return (
    <Touchable role={press.checked === undefined ? 'button' : 'radio'} {...press} style={styles.row}>
      {head}
      <View style={styles.texts}>
        <VeltoText numberOfLines={2} style={styles.title}>
          {title}
        </VeltoText>
        <VeltoText style={styles.subTitle}>{subTitle}</VeltoText>
      </View>
      {mark}
    </Touchable>
  )
}

const styles = StyleSheet.create({
  card: { ...BaseStyles.baseBoxWhite, margin: LayoutConstants.boxMargin, paddingHorizontal: 20, paddingVertical: 6 },
  divider: { height: 1, marginVertical: 6, backgroundColor: getColor('Gray-15') },
  row: { ...BaseStyles.flexRowLeft, minHeight: 64, gap: 12, paddingVertical: 10 },
  texts: { flex: 1, gap: 2 },
  title: { ...getFont('Font-14B-Black20'), textAlign: 'left' },
  subTitle: { ...getFont('Font-11N-Gray50'), textAlign: 'left' },
})
