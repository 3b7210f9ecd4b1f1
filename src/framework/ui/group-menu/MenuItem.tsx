import type { ReactNode } from 'react'
import { StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native'

import { BaseStyles } from '@/resources/BaseStyles'
import { getBaseColor } from '@/resources/colors'
import { getBaseFont } from '@/resources/fonts'
import { getIcon } from '@/resources/pictures/FrameworkIcons'
import type { Picture } from '@/resources/pictures/Picture'

import { Badge } from '../badge/Badge'
import { MyImage } from '../image/MyImage'
import { useLetterScale } from '../text/LetterScale'
import { estimateWidestWord } from '../text/textWidth'
import { VeltoText } from '../text/VeltoText'
import { Touchable } from '../touch/Touchable'

export interface GroupMenuItem {
  key?: string | number
  icon?: Picture
  iconComponent?: ReactNode
  title: string
  titleLines?: number
  subTitle?: string
  subTitleLines?: number
  info?: string
  infoLines?: number
  infoComponent?: ReactNode
  /** Makes the row a button. Leave it out where `infoComponent` is a control of its own. */
  action?: () => void
  /** No arrow and no feedback, though a press still runs `action`. */
  hideAction?: boolean
  showBadge?: boolean
  /** The side that takes the free width; the right one by default. */
  flexSide?: 'left' | 'right'
  itemStyle?: StyleProp<ViewStyle>
  leftStyle?: StyleProp<ViewStyle>
  rightStyle?: StyleProp<ViewStyle>
  titleStyle?: StyleProp<TextStyle>
  subTitleStyle?: StyleProp<TextStyle>
}

interface MenuItemProps {
  item: GroupMenuItem
  isFirst: boolean
  hideRightArrow?: boolean
}

export function MenuItem({ item, isFirst, hideRightArrow }: MenuItemProps) {
  const { action, hideAction } = item
  const style = [styles.row, item.itemStyle, !isFirst && styles.ruled]
  const parts = (
    <>
      <Titles item={item} />
      <Info item={item} hasArrow={!!action && !hideAction && !hideRightArrow} />
    </>
  )
  if (!action) return <View style={style}>{parts}</View>
  return (
    <Touchable style={style} activeOpacity={hideAction ? 1 : 0.6} onPress={action}>
      {parts}
    </Touchable>
  )
}

/** A row has room for two lines of its title, and of its text at the right. */
const LINES = 2

function Titles({ item }: { item: GroupMenuItem }) {
  return (
    <View style={[styles.left, item.flexSide === 'left' && styles.wide, item.leftStyle]}>
      {item.iconComponent ?? (item.icon ? <MyImage source={item.icon} style={styles.icon} /> : null)}
      <View style={styles.titles}>
        <View style={styles.titleLine}>
          <VeltoText numberOfLines={item.titleLines ?? LINES} style={[styles.title, item.titleStyle]}>
            {item.title}
          </VeltoText>
          {item.showBadge && <Badge number={0} dotStyle={styles.dot} />}
        </View>
        {item.subTitle ? (
          <VeltoText numberOfLines={item.subTitleLines ?? 1} style={[styles.subTitle, item.subTitleStyle]}>
            {item.subTitle}
          </VeltoText>
        ) : null}
      </View>
    </View>
  )
}

function Info({ item, hasArrow }: { item: GroupMenuItem; hasArrow: boolean }) {
  const scale = useLetterScale()
  const isWide = item.flexSide !== 'left'
  const text = item.info ? (
    <VeltoText numberOfLines={item.infoLines ?? LINES} style={[styles.info, isWide && styles.wide]}>
      {item.info}
    </VeltoText>
  ) : null
  // A long title must not squeeze out a switch or the arrow. Only a text shrinks, and it keeps room for its longest word.
  const word = Math.min(LONGEST_WORD, estimateWidestWord(item.info ?? '') * INFO_SIZE * scale)
  const minWidth = Math.max(60, word + (hasArrow ? ARROW_WIDTH + ARROW_MARGIN : 0))
  const claim = item.infoComponent || !text ? styles.growing : [styles.wide, { minWidth }]
  return (
    <View style={[BaseStyles.flexRowRight, isWide && claim, item.rightStyle]}>
      {item.infoComponent ?? text}
      {hasArrow && <MyImage source={getIcon('button-triangle-arrow-right')} style={styles.arrow} />}
    </View>
  )
}

/** A little more than the letters have, since the width of a word is estimated. */
const INFO_SIZE = 12.5
/** More would leave too little to the title. */
const LONGEST_WORD = 100
const ARROW_WIDTH = 7
const ARROW_MARGIN = 15

const styles = StyleSheet.create({
  row: { ...BaseStyles.flexRowAdjust, minHeight: 60 },
  ruled: { borderTopWidth: 1, borderTopColor: getBaseColor('Gray-15') },
  wide: { flex: 1 },
  growing: { flexGrow: 1, maxWidth: '75%' },
  left: { ...BaseStyles.flexRowLeft, flexShrink: 1, marginRight: 5, paddingRight: 10 },
  icon: { width: 20, height: 20, marginRight: 15 },
  titles: { flexShrink: 1, paddingVertical: 10 },
  titleLine: { alignSelf: 'flex-start', maxWidth: '100%' },
  title: { ...getBaseFont('Font-13B-Black20'), textAlign: 'left' },
  dot: { width: 4, height: 4, borderRadius: 2, right: -8, top: 2 },
  subTitle: { ...getBaseFont('Font-11N-Gray50'), marginTop: 2, textAlign: 'left' },
  info: { ...getBaseFont('Font-12N-Gray50'), flexShrink: 1, textAlign: 'right' },
  arrow: { width: ARROW_WIDTH, height: 14, marginLeft: ARROW_MARGIN },
})
