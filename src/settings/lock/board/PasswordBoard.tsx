import { useState } from 'react'
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { bottomPadding } from '@/framework/ui/layout/bottomPadding'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { useAnnouncement } from '@/framework/ui/useAnnouncement'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import { PatternGrid } from './PatternGrid'

export type BoardStatus = 'normal' | 'right' | 'wrong'

interface PasswordBoardProps {
  status: BoardStatus
  msg: string
  onEnd: (pattern: string) => void
  /** Adds the link for a forgotten pattern. */
  onForget?: () => void
}

const GRID_MARGIN = 40
const SIZE_TOLERANCE = 10

/** A message, the grid, and perhaps a link. The rows keep their heights, so no message moves the dots under her finger. */
export function PasswordBoard({ status, msg, onEnd, onForget }: PasswordBoardProps) {
  const { t } = useTrans()
  const insets = useSafeAreaInsets()
  const { screenWidth } = useLayout()
  const [areaHeight, setAreaHeight] = useState(screenWidth + GRID_MARGIN)
  const isWrong = status === 'wrong'
  useAnnouncement(msg)

  function measure({ nativeEvent: { layout } }: LayoutChangeEvent) {
    if (layout.height > GRID_MARGIN && Math.abs(layout.height - areaHeight) > SIZE_TOLERANCE)
      setAreaHeight(layout.height)
  }

  return (
    <View style={[styles.board, { paddingBottom: bottomPadding(insets) }]}>
      <View style={styles.messageRow}>
        <View style={[styles.pill, isWrong && styles.wrongPill]}>
          <VeltoText role="status" style={getFont(isWrong ? 'Font-14B-Red50' : 'Font-14B-Black20')}>
            {msg}
          </VeltoText>
        </View>
      </View>
      <View style={styles.area} onLayout={measure}>
        <PatternGrid side={Math.min(screenWidth, areaHeight - GRID_MARGIN)} onEnd={onEnd} />
      </View>
      <View style={styles.linkRow}>
        {onForget && (
          <Touchable onPress={onForget} style={styles.link}>
            <VeltoText style={getFont('Font-14N-Blue50')}>{t('lock.forgotPassword')}</VeltoText>
          </Touchable>
        )}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  board: { flex: 1, backgroundColor: getColor('White') },
  messageRow: { ...BaseStyles.flexColumnBottom, height: '17%', paddingHorizontal: 16 },
  pill: { paddingVertical: 10, paddingHorizontal: 20, borderRadius: 20, backgroundColor: getColor('Gray-08') },
  wrongPill: { backgroundColor: getColor('Red-10') },
  area: { ...BaseStyles.flexColumnCenter, flex: 1 },
  linkRow: { ...BaseStyles.flexColumnTop, height: '13%' },
  link: { paddingVertical: 12, paddingHorizontal: 24 },
})
