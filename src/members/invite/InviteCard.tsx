import type { Ref } from 'react'
import { StyleSheet, View, type ViewInstance } from 'react-native'

import { SHARE_CARD_SIZE, ShareCard } from '@/framework/share/ShareCard'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getCommIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { InviteCode } from './InviteCode'

/** The width of the white box in the picture, less a margin. The code stands in it. */
const ROOM = SHARE_CARD_SIZE.width * 0.76

interface InviteCardProps {
  ref: Ref<ViewInstance>
  code: string
  validity: string
}

/** The picture that she sends to a friend. */
export function InviteCard({ ref, code, validity }: InviteCardProps) {
  const { language } = useTrans()
  return (
    <ShareCard ref={ref} picture={getCommIcon(`invite-share-code-${language}`)}>
      <View style={styles.box}>
        <InviteCode code={code} size={38} room={ROOM} />
        <View style={styles.validity}>
          <VeltoText allowFontScaling={false} style={getFont('Font-8N-Gray40')}>
            {validity}
          </VeltoText>
        </View>
      </View>
    </ShareCard>
  )
}

const { width, height } = SHARE_CARD_SIZE

const styles = StyleSheet.create({
  box: { ...BaseStyles.flexColumnCenter, position: 'absolute', top: height * 0.35, width, height: height * 0.125 },
  validity: { marginTop: -4, paddingTop: 2, paddingHorizontal: 4, borderTopWidth: 1, borderColor: getColor('Gray-20') },
})
