import { useEffect, useRef, useState } from 'react'
import { type LayoutRectangle, ScrollView, type ScrollViewInstance, StyleSheet } from 'react-native'

import { Gender } from '@/domain/account/profile'
import { useRead } from '@/framework/store/hooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { ScrollPriority } from '@/platform/scroll-priority'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getCommIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

const TONES = {
  pink: { fill: getColor('Pink-10'), edge: getColor('Pink-30'), ink: getColor('Pink-40') },
  blue: { fill: getColor('Blue-10'), edge: getColor('Blue-30'), ink: getColor('Blue-50') },
  gray: { fill: getColor('White'), edge: getColor('Gray-15'), ink: getColor('Gray-55') },
}

const REVEAL_MARGIN = 12

export function MemberStrip({ memberKey, onSelect }: { memberKey: string; onSelect: (memberKey: string) => void }) {
  const { t } = useTrans()
  const chips = useRead(({ MemberService: members }) =>
    members.getReadableMembers().map((member) => ({
      key: member.recordKey,
      name: members.getMemberName(member, true),
      icon: members.isLocalMember(member) ? ('avatar' as const) : ('member' as const),
      ownTone: member.setting.gender === Gender.Male ? ('blue' as const) : ('pink' as const),
    })),
  )

  const strip = useRef<ScrollViewInstance>(null)
  const [openedOn] = useState(memberKey)
  const [width, setWidth] = useState(0)
  const [chip, setChip] = useState<LayoutRectangle>()
  useEffect(() => {
    if (!width || !chip || chip.x + chip.width <= width) return
    strip.current?.scrollTo({ x: Math.max(0, chip.x - REVEAL_MARGIN), animated: false })
  }, [width, chip])

  return (
    <ScrollPriority>
      <ScrollView
        ref={strip}
        horizontal
        role="radiogroup"
        accessibilityLabel={t('titles.selectMemberTitle')}
        showsHorizontalScrollIndicator={false}
        style={styles.strip}
        contentContainerStyle={styles.chips}
        onLayout={({ nativeEvent: { layout } }) => setWidth((first) => first || layout.width)}
      >
        {chips.map(({ key, name, icon, ownTone }) => {
          const tone = key === memberKey ? ownTone : 'gray'
          const { fill, edge, ink } = TONES[tone]
          return (
            <Touchable
              key={key}
              role="radio"
              checked={key === memberKey}
              hitSlop={6}
              style={[styles.chip, { backgroundColor: fill, borderColor: edge }]}
              onLayout={
                key === openedOn ? ({ nativeEvent: { layout } }) => setChip((first) => first ?? layout) : undefined
              }
              onPress={() => onSelect(key)}
            >
              <MyImage source={getCommIcon(`${icon}-${tone}`)} style={styles.icon} />
              <VeltoText numberOfLines={1} style={[styles.name, { color: ink }]}>
                {name}
              </VeltoText>
            </Touchable>
          )
        })}
      </ScrollView>
    </ScrollPriority>
  )
}

const styles = StyleSheet.create({
  // Reaches past the page's margins, so that the chips slide out at the window's edge.
  strip: { flexGrow: 0, marginHorizontal: -LayoutConstants.boxMargin, marginVertical: -8 },
  chips: { gap: 8, paddingHorizontal: LayoutConstants.boxMargin, paddingVertical: 4 },
  chip: {
    ...BaseStyles.flexRowCenter,
    gap: 6,
    maxWidth: 135,
    height: 32,
    paddingHorizontal: 14,
    borderRadius: 16,
    borderWidth: 1,
  },
  icon: { width: 12, height: 12 },
  name: { ...getFont('Font-12B-Gray55'), flexShrink: 1 },
})
