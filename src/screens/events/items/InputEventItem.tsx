/*
 * Draws a free-input type: its icon, the values that one tap logs, a row for each entry of the day
 * and a line for adding one. A tap on a quick value goes through `onSelectValue`, which logs it
 * or, in an edit mode, passes the name to `customNames`. The icon, the rows and the last line all
 * go through `openValue`, which opens the type's page with an entry to change or with none. The
 * heights in the styles have to agree with `getItemLength`, from which the list computes its
 * positions.
 */
import { useNavigation } from '@react-navigation/native'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { getEventValueIcon } from '@/domain/events/eventCatalogue'
import type { EventInfo } from '@/domain/events/EventInfo'
import { EventType } from '@/domain/events/EventType'
import type { EventValue } from '@/domain/records'
import { useEventUnitKey } from '@/engine/events/eventHooks'
import type { Navigation } from '@/framework/navigation/pages'
import { useRead } from '@/framework/store/hooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import type { CustomNameActions } from '../day/useCustomNames'
import { VALUE_ICON_SIZE } from '../ValueGrid'
import { CustomNameButtons, type EditMode } from './CustomNameButtons'
import type { EventItemProps } from './EventItem'
import { ItemFrame } from './ItemFrame'
import { hasEnumValues, ItemSize, TYPE_COLUMN } from './itemLayout'
import { QuickValues } from './QuickValues'
import { useTappedValues } from './useTappedValues'
import { getTimeInfo, getValueInfo } from './valueTexts'

interface InputEventItemProps extends EventItemProps {
  customNames: CustomNameActions
}

/** A type whose values are entries, each with a time of its own and a page on which it is changed. */
export function InputEventItem({ event, memberKey, day, perRow, customNames }: InputEventItemProps) {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  // The values already include taps that are still being saved, so a new row and its count show at
  // once.
  const [values, logValue] = useTappedValues(event, day, memberKey)
  // Kept for each item, so switching one type to 'delete' leaves taps on the others logging as
  // before.
  const [editMode, setEditMode] = useState<EditMode>('normal')
  const { type } = event
  const name = t(event.nameKey)

  // Unlike a push, this opens one page however often she taps.
  const openValue = (vv?: EventValue) => navigation.navigate(getPageName(type), { event, memberKey, dateTime: day, vv })

  // The mode is asked first, so a tap meant to rename or remove a name does not log it too. The
  // mode stays on afterwards, and several names can be removed in a row. For a customized type the
  // value is the name itself, hence `String(value)`.
  function onSelectValue(value: EventValue['value']) {
    if (editMode === 'edit') customNames.onEditCustomValue(type, String(value))
    else if (editMode === 'delete') customNames.onRemoveCustomValue(type, String(value))
    else logValue(value)
  }

  // A type that is neither customized nor `Sex` ends up with `false` here, which React draws as
  // nothing.
  const actions = event.isCustomized ? (
    <CustomNameButtons
      type={type}
      mode={editMode}
      onAdd={() => customNames.onAddCustomValue(type)}
      onModeChange={setEditMode}
    />
  ) : (
    type === EventType.Sex && <FertilityLink memberKey={memberKey} day={day} />
  )

  // The presses are wrapped in arrow functions because `openValue` takes an optional entry. Passed
  // directly, it would receive the press event as the entry to change.
  return (
    <ItemFrame name={name} actions={actions}>
      <View style={BaseStyles.flexRow}>
        <Touchable label={`${t('a11y.add')} ${name}`} style={styles.typeColumn} onPress={() => openValue()}>
          <MyImage source={event.icon} style={styles.typeIcon} />
        </Touchable>
        <View style={styles.entries}>
          <QuickValues {...{ event, perRow, values, editMode }} onSelect={onSelectValue} />
          {values.length > 0 && (
            <View style={styles.valueRows}>
              {values.map((vv, index) => (
                <ValueRow key={index} {...{ event, day, vv }} onPress={() => openValue(vv)} />
              ))}
            </View>
          )}
          <Touchable style={styles.addLine} onPress={() => openValue()}>
            <VeltoText numberOfLines={2} style={styles.add}>
              {hasEnumValues(event) ? t('event.addDetailRecord', { name }) : t('event.addRecord')}
            </VeltoText>
          </Touchable>
        </View>
      </View>
    </ItemFrame>
  )
}

/**
 * Sleep and Sex have pages of their own, and every other type shares 'AddEventValue'.
 */
function getPageName(type: EventType) {
  if (type === EventType.Sleep) return 'AddSleepValue'
  return type === EventType.Sex ? 'AddSexValue' : 'AddEventValue'
}

/**
 * One logged entry. A value without an icon of its own shows the type's icon. `day` is the page's
 * day, against which `getTimeInfo` decides whether a span's times need a day word in front.
 */
function ValueRow({ event, day, vv, onPress }: { event: EventInfo; day: number; vv: EventValue; onPress: () => void }) {
  const { t } = useTrans()
  const unitKey = useEventUnitKey(event.type)
  return (
    <Touchable style={styles.valueRow} onPress={onPress}>
      <MyImage source={getEventValueIcon(event.type, vv.value) ?? event.icon} style={styles.valueIcon} />
      <View style={styles.valueTexts}>
        <VeltoText numberOfLines={1} style={styles.value}>
          {getValueInfo(t, event.type, vv, unitKey)}
        </VeltoText>
        <VeltoText numberOfLines={1} style={styles.time}>
          {getTimeInfo(t, event.type, vv, day)}
        </VeltoText>
      </View>
      <VeltoText style={styles.link}>{t('event.edit')}</VeltoText>
    </Touchable>
  )
}

/**
 * Asks the service on each render and draws nothing where the rate is not available to this
 * member. The early return has to stay below the last hook, as hooks must run in the same order
 * each time.
 */
function FertilityLink({ memberKey, day }: { memberKey: string; day: number }) {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  if (!useRead((app) => app.PeriodService.isFertilityAvailable(memberKey))) return null
  return (
    <Touchable hitSlop={12} onPress={() => navigation.navigate('FertilityInfo', { memberKey, dateTime: day })}>
      <VeltoText style={styles.link}>{t('event.fertilityRate')}</VeltoText>
    </Touchable>
  )
}

/**
 * The rows' bottom padding gives up 1 to the border below it. Two entries thus take 2 × 44 + 4 + 1
 * = 93, just what `getItemLength` counts for them. The rows and the add line have fixed heights
 * for the same reason, so change a height in `ItemSize`, not here.
 */
const styles = StyleSheet.create({
  typeColumn: { alignSelf: 'flex-start', alignItems: 'center', width: TYPE_COLUMN, minHeight: 44, paddingTop: 1 },
  typeIcon: { width: VALUE_ICON_SIZE, height: VALUE_ICON_SIZE },
  entries: { flex: 1 },
  valueRows: {
    marginHorizontal: 10,
    paddingBottom: ItemSize.afterValueRows - 1,
    borderBottomWidth: 1,
    borderColor: getColor('Gray-15'),
  },
  valueRow: { ...BaseStyles.flexRowLeft, height: ItemSize.valueRow, gap: 8 },
  valueIcon: { width: 18, height: 18 },
  // Where the two do not fit side by side, the time goes under the value.
  valueTexts: { ...BaseStyles.flexRowAdjust, flex: 1, flexWrap: 'wrap', columnGap: 8 },
  value: { ...getFont('Font-12B-Black20'), maxWidth: '100%', lineHeight: 16 },
  time: { ...getFont('Font-12N-Gray55'), maxWidth: '100%', lineHeight: 16 },
  link: { ...getFont('Font-12N-Gray55'), lineHeight: 16 },
  addLine: { height: ItemSize.addLine, justifyContent: 'center', paddingHorizontal: 10 },
  add: { ...getFont('Font-12B-Red50'), textAlign: 'left' },
})
