import { StyleSheet, View } from 'react-native'

import type { MemberRecord } from '@/domain/records'
import { useMemberName } from '@/engine/members/memberHooks'
import { useRead } from '@/framework/store/hooks'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'

import { MemberHead } from '../MemberHead'

/** The head of a screen about one member. */
export function Portrait({ member }: { member: MemberRecord | undefined }) {
  const name = useMemberName(member)
  const owner = useRead((app) => app.MemberService.getMemberOwnerName(member))
  return (
    <View style={styles.portrait}>
      <MemberHead member={member} size={60} />
      <VeltoText role="heading" numberOfLines={1} style={styles.name}>
        {name}
      </VeltoText>
      {owner ? <VeltoText numberOfLines={1} style={styles.owner}>{`@${owner}`}</VeltoText> : null}
    </View>
  )
}

const styles = StyleSheet.create({
  portrait: {
    alignItems: 'center',
    paddingBottom: 22,
    paddingHorizontal: LayoutConstants.pageMargin,
    backgroundColor: getColor('White'),
  },
  name: { ...getFont('Font-18B-Black40'), maxWidth: '100%', marginTop: 10 },
  owner: { ...getFont('Font-12N-Gray50'), maxWidth: '100%', marginTop: 2 },
})
