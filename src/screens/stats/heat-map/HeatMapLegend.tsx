/*
 * Explains the colours and signs of the heat map for one event type. The kind of the type decides
 * which entries appear, and these are built from small shared parts: a text beside a swatch, a
 * strip of swatches or a picture. Colours and names come mostly from the event catalogue, so the
 * legend follows the same values that the cells are drawn from. A type without catalogue info or
 * without a kind has no legend.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { getEventInfo, getGroupByEvent } from '@/domain/events/eventCatalogue'
import { EventType } from '@/domain/events/EventType'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getSexCountColor, getStatColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getIcon, statIcons } from '@/resources/pictures/IconRegistry'
import type { Picture } from '@/resources/pictures/Picture'
import { type TextKey, useTrans } from '@/texts/AppI18n'

import { getHeatMapKind, isWhiteColor } from './heatMapKind'

const PINK = getStatColor('Pink-40')
/** These have too many choices for one row. */
const SHAPE_TYPES: readonly EventType[] = [EventType.LeucorrheaShape, EventType.ExcrementShape]

/**
 * Looked up by the name's own key, with that key as the fallback, so a choice missing here keeps
 * its full name.
 */
const SHORT_NAMES: Partial<Record<TextKey, TextKey>> = {
  'types.leucorrhea_bean_curd': 'stat.shortTofu',
  'types.leucorrhea_increase': 'stat.shortIncreased',
  'types.leucorrhea_other': 'stat.shortOther',
  'types.head_symptom': 'stat.shortHeadSymptom',
  'types.abdomen_symptom': 'stat.shortAbdomenSymptoms',
  'types.body_symptom': 'stat.shortBodySymptoms',
  'types.custom_symptom': 'stat.shortCustomSymptom',
}

interface HeatMapLegendProps {
  eventType: EventType
  /** Some day holds more values than its cell shows. */
  hasMore: boolean
  onNoteList: () => void
}

export function HeatMapLegend({ eventType, hasMore, onNoteList }: HeatMapLegendProps) {
  const { t } = useTrans()
  const info = getEventInfo(eventType)
  // This must be the same kind that `getDayBlocks` goes by, or the legend would explain signs that
  // the cells do not use.
  const kind = getHeatMapKind(eventType)
  if (!info || !kind) return null

  switch (kind) {
    case 'continue': {
      // The strip runs from right to left, so the first value's colour stands next to the "less"
      // or "mild" text and the last one next to "more" or "severe". Values without a colour are
      // dropped by `flatMap`.
      const isPain = eventType === EventType.Pain
      return (
        <View style={[styles.row, styles.scale]}>
          <VeltoText style={styles.text}>{t(isPain ? 'stat.painSevere' : 'stat.statMore')}</VeltoText>
          <SwatchStrip colors={info.values.flatMap(({ statColor }) => statColor ?? [])} />
          <VeltoText style={styles.text}>{t(isPain ? 'stat.painMild' : 'stat.statLess')}</VeltoText>
        </View>
      )
    }
    case 'enum':
    case 'multiEnum': {
      // Days of kind `enum` may be cut down to their first value and a number, which this extra
      // entry explains. It appears if the type takes several values and some day has too many. A
      // `multiEnum` cell has a bar for each choice and never cuts any, so it needs no such entry.
      const showsMore = kind === 'enum' && info.isMultiValue && hasMore
      const more: Choice = { nameKey: 'stat.andMoreN', statIcon: statIcons['state/leucorrhea/shape/more'] }
      return (
        <Choices choices={showsMore ? [...info.values, more] : info.values} inGrid={SHAPE_TYPES.includes(eventType)} />
      )
    }
    case 'group':
      // One entry for each member of the group, in the order of the bars in a cell. A missing
      // group gives an empty row, and a member without info is left out.
      return <Choices choices={getGroupByEvent(eventType)?.events.flatMap((type) => getEventInfo(type) ?? []) ?? []} />
    case 'bool': {
      // Sport has a text of its own, while other types have their name put into a common sentence.
      // The diary also gets a link to its list, placed absolutely so that the entry stays centred.
      const isSport = eventType === EventType.IndoorSport
      return (
        <View style={styles.row}>
          <Entry text={isSport ? t('stat.hasSport') : t('stat.hasEvent', { eventName: t(info.nameKey) })}>
            <Swatch color={PINK} />
          </Entry>
          {eventType === EventType.Diary && (
            <Touchable role="link" hitSlop={14} style={styles.link} onPress={onNoteList}>
              <MyImage source={getIcon('stat-list-gray')} style={styles.linkIcon} />
              <VeltoText style={styles.text}>{t('stat.viewDiaryList')}</VeltoText>
            </Touchable>
          )}
        </View>
      )
    }
    // A filled swatch stands for a recorded ovulation and an outlined one for a predicted one,
    // like the pink and the white, pink-edged squares of the cells.
    case 'ovulation':
      return (
        <View style={styles.row}>
          <Entry text={t('stat.recordOvulation')}>
            <Swatch color={PINK} />
          </Entry>
          <Entry text={t('stat.predictOvulation')}>
            <View style={[styles.swatch, { borderColor: PINK }]} />
          </Entry>
        </View>
      )
    // The strip shows the colours for counts 1 to 3, with 1 at the right. The tick and the cross
    // are the marks that `getDayBlocks` puts on a square with and without protection.
    case 'sex':
      return (
        <View style={styles.row}>
          <Entry text={t('stat.countValues')}>
            <SwatchStrip colors={[1, 2, 3].map(getSexCountColor)} />
          </Entry>
          <Entry text={t('stat.withProtection')}>
            <MyImage source={getIcon('tick-pink')} style={styles.picture} />
          </Entry>
          <Entry text={t('stat.withoutProtection')}>
            <MyImage source={getIcon('cross-pink')} style={styles.picture} />
          </Entry>
        </View>
      )
    case 'counter': {
      // Both kinds of text explain the count over a pink dash, so the swatch has the colour of
      // that dash.
      const nameKey = eventType === EventType.CustomFood ? 'stat.countValues' : 'stat.medicineCount'
      return <Choices choices={[{ nameKey, statColor: PINK }]} />
    }
  }
}

/**
 * A choice is shown by its colour if it has one, and otherwise by its icon. Catalogue values are
 * passed in as they are, so these field names have to match theirs.
 */
interface Choice {
  nameKey: TextKey
  statColor?: string
  statIcon?: Picture
}

/**
 * `nameKey` is also the React key and has to be unique among the choices. It stays the long name's
 * key even where a short name is displayed.
 */
function Choices({ choices, inGrid }: { choices: readonly Choice[]; inGrid?: boolean }) {
  const { t } = useTrans()
  return (
    <View style={inGrid ? styles.grid : styles.row}>
      {choices.map(({ nameKey, statColor, statIcon }) => (
        <View key={nameKey} style={inGrid && styles.cell}>
          <Entry text={t(SHORT_NAMES[nameKey] ?? nameKey)}>
            {statColor ? <Swatch color={statColor} /> : <MyImage source={statIcon} style={styles.picture} />}
          </Entry>
        </View>
      ))}
    </View>
  )
}

function Entry({ text, children }: { text: string; children: ReactNode }) {
  return (
    <View style={styles.entry}>
      {children}
      <VeltoText numberOfLines={1} style={styles.text}>
        {text}
      </VeltoText>
    </View>
  )
}

function Swatch({ color }: { color: string }) {
  // A white swatch would vanish on a light background, so it gets a pink edge. Other colours are
  // their own border, which keeps the swatches equal in size.
  const borderColor = isWhiteColor(color) ? getStatColor('Pink-10') : color
  return <View style={[styles.swatch, { backgroundColor: color, borderColor }]} />
}

/** Overlapping swatches, the first colour at the right. */
function SwatchStrip({ colors }: { colors: readonly string[] }) {
  // A swatch is 10 wide and its step is pulled in by 3, so it adds 7 to the strip. Three of them
  // take 21, and the left padding of 3 makes room for the overhang of the last one: 24 in all.
  return (
    <View style={styles.strip}>
      {colors.map((color, index) => (
        <View key={index} style={styles.stripStep}>
          <Swatch color={color} />
        </View>
      ))}
    </View>
  )
}

/**
 * `scale` is applied after `row` and replaces its column gap. A `cell` of a quarter of the width
 * puts four choices on a line, each at most 80 wide because the grid stops at 320.
 */
const styles = StyleSheet.create({
  row: { ...BaseStyles.flexRowCenter, flexWrap: 'wrap', columnGap: 15, rowGap: 6, marginTop: 12, marginHorizontal: 10 },
  scale: { columnGap: 10 },
  // Narrower insets on a narrow screen, so that no name is cut.
  grid: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignSelf: 'center',
    width: '94%',
    maxWidth: 320,
    rowGap: 10,
    marginTop: 12,
  },
  cell: { width: '25%' },
  entry: { ...BaseStyles.flexRowLeft, gap: 5 },
  text: getFont('Font-10B-Black20'),
  swatch: { width: 10, height: 10, borderRadius: 2, borderWidth: 1 },
  picture: { width: 10, height: 10 },
  strip: { flexDirection: 'row-reverse', paddingLeft: 3 },
  stripStep: { marginLeft: -3 },
  link: { ...BaseStyles.flexRowLeft, position: 'absolute', right: 20, gap: 5 },
  linkIcon: { width: 14, height: 14 },
})
