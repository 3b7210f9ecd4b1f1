import { useNavigation } from '@react-navigation/native'
import { StyleSheet, View } from 'react-native'

import type { EventType } from '@/domain/events/EventType'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import type { Navigation } from '@/framework/navigation/pages'
import { useToday } from '@/framework/store/hooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { TAB_BAR_HEIGHT } from '@/framework/ui/tab-bar/TabBar'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { getIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { useDayCommands } from '../day-commands/useDayCommands'
import { DrawerFrame, SHEET_TOP, TAB_BAR_CLEARING } from './DrawerFrame'
import type { OpButton } from './opButtons'
import { OperationPanel } from './OperationPanel'
import { MemberSelector, ModeSelector } from './selectors'
import { useDrawerMotion } from './useDrawerMotion'

const BAR_HEIGHT = 30
const BAR_MARGIN = 3
const POPUP_GAP = 7

interface EventPanelProps {
  dateTime: number
  /** At rest, from the bottom edge of the screen. Expanded, it is twice as high. */
  height: number
  onEventDetail: (dateTime: number) => void
}

/** The drawer along the bottom of Home, in which she records what happened on the selected day. */
export function EventPanel({ dateTime, height, onEventDetail }: EventPanelProps) {
  const { t } = useTrans()
  const today = useToday()
  const navigation = useNavigation<Navigation>()
  const motion = useDrawerMotion(height)
  const { commandsOn, dialogs } = useDayCommands()
  const { lift } = motion
  const bodyHeight = height - SHEET_TOP - BAR_MARGIN - BAR_HEIGHT - TAB_BAR_HEIGHT + TAB_BAR_CLEARING

  const getPopupBottom = () => height + lift.get() - SHEET_TOP + POPUP_GAP

  const onOpButton = ({ action }: OpButton) => {
    const commands = commandsOn(dateTime)
    if (commands.checkWritable() && action) commands.perform(action)
  }

  const goEvent = (day: number, eventType?: EventType) => {
    if (commandsOn(day).checkWritable()) navigation.navigate('AddEvent', { dateTime: day, eventType })
  }

  return (
    <DrawerFrame height={height} motion={motion}>
      <View style={styles.bar}>
        <View style={styles.left}>
          <ModeSelector getPopupBottom={getPopupBottom} commandsOn={commandsOn} />
        </View>
        <MemberSelector getPopupBottom={getPopupBottom} />
        <View style={styles.right}>
          <View style={styles.detail}>
            <VeltoText numberOfLines={1} maxFontSizeMultiplier={1.3} style={styles.date}>
              {DateTimeUtil.getFormatDate(dateTime, !DateTimeUtil.isSameYear(dateTime, today))}
            </VeltoText>
            {/* It lies over the date without holding it, so that a screen reader tells both. */}
            <Touchable
              label={t('home.detailInfo')}
              hitSlop={5}
              style={styles.detailButton}
              onPress={() => onEventDetail(dateTime)}
            >
              <MyImage source={getIcon('list')} style={styles.listIcon} />
            </Touchable>
          </View>
        </View>
      </View>
      {DateTimeUtil.getTodayTime(dateTime) > today ? (
        <View style={[styles.future, { height: bodyHeight - TAB_BAR_CLEARING }]}>
          <VeltoText style={styles.hint}>{t('home.futureRecordTips')}</VeltoText>
        </View>
      ) : (
        <OperationPanel day={dateTime} height={bodyHeight} onOpButton={onOpButton} onEvent={goEvent} />
      )}
      {dialogs}
    </DrawerFrame>
  )
}

const side = { flexGrow: 1, flexBasis: 0, minWidth: 104 }

const styles = StyleSheet.create({
  bar: { ...BaseStyles.flexRow, height: BAR_HEIGHT, marginTop: BAR_MARGIN, zIndex: 1 },
  left: { ...side, ...BaseStyles.flexRow },
  right: { ...side, ...BaseStyles.flexRow, justifyContent: 'flex-end' },
  detail: { ...BaseStyles.flexRowRight, paddingRight: 36 },
  detailButton: { ...BaseStyles.flexRowRight, position: 'absolute', inset: 0, paddingRight: 14 },
  date: getFont('Font-12N-Gray55'),
  listIcon: { width: 16, height: 16 },
  future: { justifyContent: 'center', paddingHorizontal: 20 },
  hint: getFont('Font-12N-Gray50'),
})
