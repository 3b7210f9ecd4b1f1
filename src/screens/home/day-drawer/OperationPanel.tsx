import { type ReactNode, useDeferredValue } from 'react'
import { ScrollView, StyleSheet, useWindowDimensions, View, type TextStyle } from 'react-native'

import { getEventInfo, getEventValueIcon } from '@/domain/events/eventCatalogue'
import type { EventType } from '@/domain/events/EventType'
import { useRead } from '@/framework/store/hooks'
import { ImageGroup } from '@/framework/ui/image/ImageGroup'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable, type TouchableProps } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { getIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { boundaryLooks } from '../day-commands/boundaryLooks'
import { type DrawerEvent, getDrawerEvents } from './drawerEvents'
import { TAB_BAR_CLEARING } from './DrawerFrame'
import { getOpBtns, type OpButton } from './opButtons'

const ITEM_WIDTH = 54
/** The events share the rest of the row evenly, each with a little air beside its caption. */
const MIN_COLUMN_WIDTH = ITEM_WIDTH + 6
const BUTTONS_WIDTH = 2 * ITEM_WIDTH + 15
const MARGIN = 8

interface OperationPanelProps {
  day: number
  /** Smaller pictures, for a low screen. */
  compact: boolean
  onOpButton: (button: OpButton) => void
  /** Without a type for the "+" item. */
  onEvent: (eventType?: EventType) => void
}

/** The start and end buttons, and beside them what is logged on the day. */
export function OperationPanel({ day, compact, onOpButton, onEvent }: OperationPanelProps) {
  const { t } = useTrans()
  const buttons = useRead((app) => getOpBtns(app, day))
  // What is logged follows a frame later, so that the tap on a day is answered first. The buttons never lag behind.
  const listedDay = useDeferredValue(day)
  const events = useRead((app) => getDrawerEvents(app, t, listedDay))
  const room = useWindowDimensions().width - 2 * MARGIN - (buttons.length ? BUTTONS_WIDTH : 0)
  const width = Math.floor(room / Math.floor(room / MIN_COLUMN_WIDTH))
  const iconStyle = compact ? styles.smallIcon : styles.icon

  return (
    <View style={[styles.panel, !compact && styles.roomy]}>
      {buttons.length > 0 && (
        <View style={styles.buttons}>
          {buttons.map((button) => (
            <OperationButton key={button.boundary} button={button} iconStyle={iconStyle} onPress={onOpButton} />
          ))}
          <View style={styles.divider} />
        </View>
      )}
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.events}>
        <Item caption={t('home.statusTabTitle')} width={width} onPress={() => onEvent()}>
          <MyImage source={getIcon('add')} style={iconStyle} />
        </Item>
        {events.map((event, place) => (
          // Keyed by place: two values can share a time, and another day reuses the views.
          <EventRecord key={place} event={event} width={width} iconStyle={iconStyle} onPress={onEvent} />
        ))}
      </ScrollView>
    </View>
  )
}

type IconStyle = { width: number; height: number }

interface OperationButtonProps {
  button: OpButton
  iconStyle: IconStyle
  onPress: (button: OpButton) => void
}

function OperationButton({ button, iconStyle, onPress }: OperationButtonProps) {
  const { t } = useTrans()
  const { nameKey, undoKey, icon, grayIcon } = boundaryLooks[button.span][button.boundary]
  const isOff = button.key === 'disable'
  const sources = [
    { key: 'disable', source: grayIcon },
    { key: 'active', source: icon },
    { key: 'undo', source: getIcon('undo') },
  ]
  // Grey but not `disabled`: a tap tells someone who may only read why nothing happens.
  return (
    <Item
      caption={t(button.key === 'undo' ? undoKey : nameKey)}
      captionStyle={isOff ? styles.offCaption : styles.onCaption}
      width={ITEM_WIDTH}
      activeOpacity={isOff ? 1 : undefined}
      onPress={() => onPress(button)}
    >
      <ImageGroup sources={sources} selectKey={button.key} style={iconStyle} />
    </Item>
  )
}

interface EventRecordProps {
  event: DrawerEvent
  width: number
  iconStyle: IconStyle
  onPress: (eventType: EventType) => void
}

function EventRecord({ event: { eventType, value, valueName }, width, iconStyle, onPress }: EventRecordProps) {
  const { t } = useTrans()
  const info = getEventInfo(eventType)
  const typeName = t(info?.nameKey ?? 'types.unknown')
  return (
    <Item
      label={typeName === valueName ? valueName : `${typeName}, ${valueName}`}
      caption={valueName}
      width={width}
      onPress={() => onPress(eventType)}
    >
      <MyImage source={getEventValueIcon(eventType, value) ?? info?.icon} style={iconStyle} />
    </Item>
  )
}

interface ItemProps extends TouchableProps {
  caption: string
  captionStyle?: TextStyle
  width: number
  children: ReactNode
}

function Item({ caption, captionStyle, width, children, ...props }: ItemProps) {
  return (
    <Touchable {...props} style={[styles.item, { width }]}>
      {children}
      <VeltoText
        numberOfLines={2}
        maxFontSizeMultiplier={1.2}
        style={[captionStyle ?? styles.eventCaption, styles.caption]}
      >
        {caption}
      </VeltoText>
    </Touchable>
  )
}

const styles = StyleSheet.create({
  panel: { ...BaseStyles.flexRow, flex: 1, paddingHorizontal: MARGIN },
  roomy: { marginTop: 6 },
  buttons: { ...BaseStyles.flexRow, alignItems: 'flex-start', gap: 4, width: BUTTONS_WIDTH },
  divider: { width: 1, height: 30, marginTop: 3, marginLeft: 2, backgroundColor: '#CAD3EA' },
  events: { ...BaseStyles.flexRow, flexWrap: 'wrap', rowGap: 10, paddingBottom: TAB_BAR_CLEARING + 5 },
  item: { alignItems: 'center' },
  icon: { width: 36, height: 36 },
  smallIcon: { width: 28, height: 28 },
  caption: { maxWidth: '100%', marginTop: 4, lineHeight: 13 },
  eventCaption: getFont('Font-10N-Black20'),
  offCaption: getFont('Font-10N-Gray40'),
  onCaption: getFont('Font-10B-Pink40'),
})
