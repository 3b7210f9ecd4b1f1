import { useDeferredValue, useEffect, useRef } from 'react'
import {
  ScrollView,
  type ScrollViewInstance,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native'

import { getEventInfo, getEventValueIcon } from '@/domain/events/eventCatalogue'
import { EventType } from '@/domain/events/EventType'
import { KnownLang } from '@/framework/constants'
import { useRead } from '@/framework/store/hooks'
import { ImageGroup } from '@/framework/ui/image/ImageGroup'
import { MyImage } from '@/framework/ui/image/MyImage'
import { CAPTION_LINE } from '@/framework/ui/text/captionFit'
import { ItemCaption } from '@/framework/ui/text/ItemCaption'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { getIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { boundaryLooks } from '../day-commands/boundaryLooks'
import { SpacedText } from '../SpacedText'
import { type DrawerEvent, getDrawerEvents } from './drawerEvents'
import { TAB_BAR_CLEARING } from './DrawerFrame'
import { CAPTION_GAP, getDrawerLayout, SIDE_MARGIN } from './drawerLayout'
import { getOpBtns, type OpButton } from './opButtons'

const BUTTON_GAP = 4

interface OperationPanelProps {
  day: number
  /** How much of it can be seen above the tab bar while the drawer is at rest. */
  height: number
  onOpButton: (button: OpButton) => void
  /** The "+" item gives no type. */
  onEvent: (day: number, eventType?: EventType) => void
}

/** The start and end buttons, and beside them what is logged on the day. */
export function OperationPanel({ day, height, onOpButton, onEvent }: OperationPanelProps) {
  const { t, language } = useTrans()
  const buttons = useRead((app) => getOpBtns(app, day))
  // What is logged follows a frame later, so that the tap on a day is answered first. The buttons never lag behind.
  const listedDay = useDeferredValue(day)
  const { width } = useWindowDimensions()
  const captions = language === KnownLang.en && buttons[0]?.span !== 'period' ? 'long' : 'short'
  const layout = getDrawerLayout({ width, height, buttons: buttons.length ? captions : 'none' })
  const iconStyle = { width: layout.iconSize, height: layout.iconSize }
  const eventSize = { width: layout.eventWidth, minHeight: layout.rowHeight }

  const list = useRef<ScrollViewInstance>(null)
  const memberKey = useRead((app) => app.MemberService.getCurMemberKey())
  useEffect(() => list.current?.scrollTo({ y: 0, animated: false }), [day, memberKey])

  return (
    <View style={[styles.panel, { marginTop: layout.top }]}>
      {buttons.length > 0 && (
        <View style={[styles.buttons, { width: layout.buttonsWidth }]}>
          {buttons.map((button) => (
            <OperationButton
              key={button.boundary}
              button={button}
              size={{ width: layout.buttonWidth }}
              iconStyle={iconStyle}
              onPress={onOpButton}
            />
          ))}
          <View style={styles.divider} />
        </View>
      )}
      <ScrollView ref={list} showsVerticalScrollIndicator={false} contentContainerStyle={styles.events}>
        <Touchable style={[styles.item, eventSize]} onPress={() => onEvent(day)}>
          <MyImage source={getIcon('add')} style={iconStyle} />
          <ItemCaption width={layout.eventWidth}>{t('home.statusTabTitle')}</ItemCaption>
        </Touchable>
        <EventRecords day={listedDay} size={eventSize} iconStyle={iconStyle} onEvent={onEvent} />
      </ScrollView>
    </View>
  )
}

interface ItemProps {
  size: ViewStyle & { width: number }
  iconStyle: { width: number; height: number }
}

interface OperationButtonProps extends ItemProps {
  button: OpButton
  onPress: (button: OpButton) => void
}

function OperationButton({ button, size, iconStyle, onPress }: OperationButtonProps) {
  const { t } = useTrans()
  const { nameKey, undoKey, icon, grayIcon } = boundaryLooks[button.span][button.boundary]
  const isOff = button.key === 'disable'
  const sources = [
    { key: 'disable', source: grayIcon },
    { key: 'active', source: icon },
    { key: 'undo', source: getIcon('undo') },
  ]
  // Grey, and read out as such, but not `disabled`: a tap tells someone who may only read why nothing happens.
  return (
    <Touchable
      aria-disabled={isOff}
      style={[styles.item, size]}
      activeOpacity={isOff ? 1 : undefined}
      onPress={() => onPress(button)}
    >
      <ImageGroup sources={sources} selectKey={button.key} style={iconStyle} />
      <ItemCaption width={size.width + BUTTON_GAP} font={getFont(isOff ? 'Font-10N-Gray40' : 'Font-10B-Pink40')}>
        {t(button.key === 'undo' ? undoKey : nameKey)}
      </ItemCaption>
    </Touchable>
  )
}

function EventRecords({ day, onEvent, ...item }: ItemProps & Pick<OperationPanelProps, 'day' | 'onEvent'>) {
  const { t } = useTrans()
  const events = useRead((app) => getDrawerEvents(app, t, day))
  return events.map((event, place) => (
    // Keyed by place: two values can share a time, and another day reuses the views.
    <EventRecord key={place} event={event} {...item} onPress={(eventType) => onEvent(day, eventType)} />
  ))
}

interface EventRecordProps extends ItemProps {
  event: DrawerEvent
  onPress: (eventType: EventType) => void
}

function EventRecord({ event: { eventType, value, valueName }, size, iconStyle, onPress }: EventRecordProps) {
  const { t } = useTrans()
  const info = getEventInfo(eventType)
  const typeName = t(info?.nameKey ?? 'types.unknown')
  return (
    <Touchable
      label={typeName === valueName ? valueName : `${typeName}, ${valueName}`}
      style={[styles.item, size]}
      onPress={() => onPress(eventType)}
    >
      <MyImage source={getEventValueIcon(eventType, value) ?? info?.icon} style={iconStyle} />
      {eventType === EventType.DrinkWater ? (
        <SpacedText text={valueName} font={styles.amountFont} style={styles.amount} />
      ) : (
        <ItemCaption width={size.width}>{valueName}</ItemCaption>
      )}
    </Touchable>
  )
}

const styles = StyleSheet.create({
  panel: { ...BaseStyles.flexRow, flex: 1, paddingHorizontal: SIDE_MARGIN },
  buttons: { ...BaseStyles.flexRow, alignItems: 'flex-start', gap: BUTTON_GAP },
  divider: { width: 1, height: 30, marginTop: 3, marginLeft: 2, backgroundColor: '#CAD3EA' },
  events: { ...BaseStyles.flexRow, flexWrap: 'wrap', paddingBottom: TAB_BAR_CLEARING },
  item: { alignItems: 'center', gap: CAPTION_GAP, paddingBottom: 3 },
  amount: { maxWidth: '100%', justifyContent: 'center' },
  amountFont: { ...getFont('Font-10N-Black20'), lineHeight: CAPTION_LINE },
})
