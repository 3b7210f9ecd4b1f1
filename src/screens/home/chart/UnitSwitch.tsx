/*
 * Shows the unit in which a measurement is read and, for height, temperature and weight, opens a
 * dialog to choose another. The event type is turned into a title, a setting field and a list of
 * units; a type without such a choice gets plain text instead of a button. A confirmed unit is
 * handed to EventService as a setting. The component keeps no unit of its own: the name it draws
 * follows from the unitKey prop.
 */
import { StyleSheet } from 'react-native'

import { EventType } from '@/domain/events/EventType'
import { getEventUnitName, getOfferedWeightUnits, HeightUnits, TemperUnits } from '@/domain/events/eventUnits'
import type { KnownLang } from '@/framework/constants'
import { useService } from '@/framework/store/hooks'
import { useListSelectDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import type { Measure } from './markLines'

/**
 * The const assertions keep title and field as literal types, so that t and saveSetting are given
 * known keys and not just any string.
 */
function getChoice(type: EventType, language: KnownLang) {
  if (type === EventType.Height)
    return { title: 'home.chooseHeightUnit', field: 'heightUnit', units: HeightUnits } as const
  if (type === EventType.Temper)
    return { title: 'home.chooseTemperUnit', field: 'temperUnit', units: TemperUnits } as const
  if (type !== EventType.Weight) return undefined
  // Weight alone has a list that depends on the language; the other two lists are fixed.
  const units = getOfferedWeightUnits(language)
  return { title: 'home.chooseWeightUnit', field: 'weightUnit', units } as const
}

/** The name of the unit over the value axis; where there are others, it offers them. */
export function UnitSwitch({ eventType, unitKey }: Measure) {
  const { t, language } = useTrans()
  const events = useService('EventService')
  const [listDialog, showList] = useListSelectDlg()
  const showFailure = useFailureNotice()
  const name = getEventUnitName(t, eventType, unitKey)
  const choice = getChoice(eventType, language)
  // This return must stay below all the hooks, which have to run in the same order on every
  // render.
  if (!choice)
    return (
      <VeltoText maxFontSizeMultiplier={1.3} style={[styles.place, styles.name, styles.fixed]}>
        {name}
      </VeltoText>
    )

  const { field, units } = choice
  const title = t(choice.title)
  const data = units.map(({ key, nameKey }) => ({ value: key, label: t(nameKey) }))
  // Stays undefined when the current unit is not among those offered, for instance a weight unit
  // that this language's list lacks.
  const value = data.find((option) => option.value === unitKey)?.value
  const onUnit = () =>
    showList({
      title,
      data,
      value,
      // An empty key saves nothing. The promise is not awaited, so a failed save is reported
      // through the notice.
      onConfirm: (key) => void (key && events.saveSetting(field, key).catch(showFailure)),
    })

  return (
    <>
      <Touchable label={`${title}, ${name}`} style={[styles.place, styles.switch]} onPress={onUnit}>
        <VeltoText maxFontSizeMultiplier={1.3} style={styles.name}>
          {name}
        </VeltoText>
        <MyImage source={getBaseIcon('fill', 'triangle-down-gray50')} style={styles.arrow} />
      </Touchable>
      {listDialog}
    </>
  )
}

const styles = StyleSheet.create({
  // It ends where the cursor's handle can begin.
  place: { position: 'absolute', top: 0, left: 0, width: 54, paddingTop: 8 },
  switch: { ...BaseStyles.flexRowRight, paddingBottom: 18, gap: 2 },
  fixed: { textAlign: 'right', paddingRight: 12 },
  name: getFont('Font-10B-Black20'),
  arrow: { width: 10, height: 10 },
})
