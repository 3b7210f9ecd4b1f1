import { useNavigation } from '@react-navigation/native'
import { useEffect } from 'react'
import { StyleSheet, View } from 'react-native'
import Animated, { clamp, useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated'
import { scheduleOnRN } from 'react-native-worklets'

import type { Services } from '@/framework/catalogue'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import type { Navigation } from '@/framework/navigation/pages'
import { useRead, useService, useSetting } from '@/framework/store/hooks'
import { useSaveSetting } from '@/framework/store/useSaveSetting'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { type Drag, DragArea } from '@/framework/ui/touch/DragArea'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { log } from '@/framework/util/log'
import { focus } from '@/platform/focus'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getCommIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { needExpand } from './promptRules'

const WIDTH = 104
const HEIGHT = 36
const HANDLE_WIDTH = 37
/** Makes up the height that a finger needs. */
const HIT_SLOP = 4
/** From the bottom of the content to the top of the pill in its lowest place. */
const LEAST_BOTTOM = 50
/** A finger that travels less is tapping. */
const DRAG_SLOP = 4
// Without overshoot, which would tear the pill off the edge.
const SPRING = { duration: 300, dampingRatio: 1 }

/** From the top of the screen. */
interface BackupTipsProps {
  /** Where it rests until she drags it. The stored offset counts from here. */
  top: number
  /** There is no room for it unfolded, so only she unfolds it. */
  staysFolded: boolean
  contentTop: number
  contentHeight: number
}

/** The pill at Home's right edge, for as long as she has records and no sync. */
export function BackupTips(props: BackupTipsProps) {
  const look = useRead((app) => readLook(app, props.staysFolded))
  return look === 'hidden' ? null : <Pill isExpanded={look === 'expanded'} {...props} />
}

function readLook({ PeriodService: periods }: Services, staysFolded: boolean): 'hidden' | 'collapsed' | 'expanded' {
  if (periods.isSyncOn()) return 'hidden'
  const closeTime = periods.getSetting('backupTipsCloseTime')
  const own = periods.getOwnRecords()
  // At the start it is as she left it, until her records have been counted.
  if (!own) return closeTime < 0 ? 'hidden' : closeTime === 0 ? 'expanded' : 'collapsed'
  const records = own.periods.length + own.eventCount
  if (!records) return 'hidden'
  const periodDates = new Set(own.periods.map(({ beginDate }) => beginDate).filter((date) => !own.eventDates.has(date)))
  const recorded = { records, days: own.eventDates.size + periodDates.size }
  const isExpanded = staysFolded ? closeTime === 0 : needExpand(recorded, closeTime, DateTimeUtil.getTodayTime())
  return isExpanded ? 'expanded' : 'collapsed'
}

function Pill({
  isExpanded,
  top,
  contentTop,
  contentHeight,
}: Omit<BackupTipsProps, 'staysFolded'> & { isExpanded: boolean }) {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const settings = useService('SettingService')
  const saveCloseTime = useSaveSetting('backupTipsCloseTime')
  const saveOffset = useSaveSetting('backupTipOffset')
  const highest = Math.min(0, contentTop - top)
  const lowest = contentTop + contentHeight - LEAST_BOTTOM - top
  const stored = clamp(useSetting('backupTipOffset'), highest, lowest)
  const y = useSharedValue(stored)
  const start = useSharedValue(0)

  // Each user has a place of her own for it.
  useEffect(() => y.set(stored), [y, stored])

  // So it stays unfolded when the milestone has passed.
  useEffect(() => {
    if (isExpanded) log.guard('noting the unfolded pill', () => settings.saveSetting('backupTipsCloseTime', 0))
  }, [isExpanded, settings])

  const onDragStart = () => {
    'worklet'
    start.set(y.get())
  }
  const onDragMove = ({ offset }: Drag) => {
    'worklet'
    y.set(clamp(start.get() + offset, highest, lowest))
  }
  const onDragEnd = () => {
    'worklet'
    scheduleOnRN(saveOffset, y.get())
  }
  const placed = useAnimatedStyle(() => ({
    transform: [{ translateX: withSpring(isExpanded ? 0 : WIDTH - HANDLE_WIDTH, SPRING) }, { translateY: y.get() }],
  }))

  return (
    <Animated.View style={[styles.place, { top }, placed]}>
      <DragArea axis="y" claim="move" slop={DRAG_SLOP} {...{ onDragStart, onDragMove, onDragEnd }} style={styles.pill}>
        <Touchable
          label={t('a11y.backupTip')}
          hitSlop={HIT_SLOP}
          expanded={isExpanded}
          style={styles.handle}
          onPress={() => saveCloseTime(isExpanded ? Date.now() : 0)}
        >
          <MyImage
            source={getCommIcon(isExpanded ? 'icon-backup-fold' : 'icon-backup-remind')}
            style={styles.picture}
          />
        </Touchable>
        <View aria-hidden={!isExpanded} {...focus.inertProps(!isExpanded)} style={styles.rest}>
          <Touchable hitSlop={HIT_SLOP} style={styles.link} onPress={() => navigation.navigate('SyncIndex')}>
            <VeltoText numberOfLines={1} allowFontScaling={false} style={styles.text}>
              {t('home.syncData')}
            </VeltoText>
          </Touchable>
        </View>
      </DragArea>
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  place: { position: 'absolute', right: 0 },
  pill: {
    ...BaseStyles.floatingBox,
    flexDirection: 'row',
    width: WIDTH,
    height: HEIGHT,
    borderTopLeftRadius: HEIGHT / 2,
    borderBottomLeftRadius: HEIGHT / 2,
    backgroundColor: getColor('White'),
  },
  handle: { ...BaseStyles.flexRowCenter, width: HANDLE_WIDTH },
  picture: { width: 28, height: 28 },
  rest: { flex: 1 },
  link: { ...BaseStyles.flexRowLeft, flex: 1 },
  text: { ...getFont('Font-12B-Black20'), textDecorationLine: 'underline' },
})
