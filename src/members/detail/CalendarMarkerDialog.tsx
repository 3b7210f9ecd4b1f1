/*
 * Shows the calendar's marker choices in a dialog and hands the result over on OK. Whoever opens
 * it passes the setting, whether fertility can be shown, and a callback; `useDialog` turns these
 * into the held state. Each press replaces `markers` with a changed copy, from which the ticks are
 * drawn again. Nothing is stored here: the choice leaves through `onConfirm`.
 */
import type { Ref } from 'react'
import { StyleSheet, View } from 'react-native'

import { CalendarMarkers, FertilityMarker, PeriodMarker } from '@/domain/members/markers'
import type { MemberSetting } from '@/domain/members/MemberSetting'
import { ConfirmFrame } from '@/framework/ui/dialogs/ConfirmFrame'
import type { DialogHandle } from '@/framework/ui/dialogs/CuteAlert'
import { DialogBody } from '@/framework/ui/dialogs/DialogBody'
import { useDialog } from '@/framework/ui/dialogs/useDialog'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { RoundTick } from '@/framework/ui/tick/RoundTick'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import { getMarkersInEffect, type Markers, NO_MARKERS } from './markers'

type OnConfirm = (markers: Markers) => void

interface CalendarMarkerDialogProps {
  ref?: Ref<DialogHandle<[setting: MemberSetting, fertilityAvailable: boolean, onConfirm: OnConfirm]>>
}

/**
 * Only `markers` is there from the start. The other two come with the opening, hence the optional
 * call on OK.
 */
interface Held {
  markers: Markers
  fertilityAvailable?: boolean
  onConfirm?: OnConfirm
}

/**
 * Chooses what the calendar writes beside its dates: one way of counting days, and up to two probabilities. `onConfirm`
 * has to save it.
 */
export function CalendarMarkerDialog({ ref }: CalendarMarkerDialogProps) {
  const { t } = useTrans()
  // The earlier state is ignored when the new one is built, so a choice that was not confirmed
  // does not return at the next opening.
  const { frame, state, update } = useDialog(
    ref,
    { markers: NO_MARKERS },
    (_held, setting, fertilityAvailable, onConfirm): Held => ({
      markers: getMarkersInEffect(setting, fertilityAvailable),
      fertilityAvailable,
      onConfirm,
    }),
  )
  const { markers } = state
  const { modalWidth, screenWidth } = useLayout()
  // At most four fifths of the screen: 360 wide gives 288, unless `modalWidth` is smaller.
  const width = Math.min(modalWidth, Math.floor(screenWidth * 0.8))
  // Takes a partial change and keeps the other markers, so a row need not know about its
  // neighbours.
  const select = (change: Partial<Markers>) => update({ markers: { ...markers, ...change } })
  // Computed even while the fertility row is hidden. Hiding the row does not change the marker,
  // and OK passes on the whole object.
  const showsFertility = markers.fertilityMarker === FertilityMarker.Probability
  const showsNextPeriod = markers.periodMarker === PeriodMarker.Probability
  // Serves twice: as the heading, and as the name of the radio group for screen readers.
  const title = t('setting.calendarMarkerTitle')

  return (
    <ConfirmFrame ref={frame} title={title} modalWidth={width} onOK={() => state.onConfirm?.(markers)}>
      <DialogBody>
        <View role="radiogroup" aria-label={title}>
          {CalendarMarkers.map(({ type, nameKey }) => (
            <MarkerRow
              key={type}
              role="radio"
              name={t(nameKey)}
              ticked={markers.calendarMarker === type}
              onPress={() => select({ calendarMarker: type })}
            />
          ))}
        </View>
        {state.fertilityAvailable && (
          <MarkerRow
            role="checkbox"
            name={t('setting.pregnancyProbability')}
            ticked={showsFertility}
            onPress={() => select({ fertilityMarker: FertilityMarker[showsFertility ? 'None' : 'Probability'] })}
          />
        )}
        <MarkerRow
          role="checkbox"
          name={t('setting.nextPeriodProbability')}
          ticked={showsNextPeriod}
          onPress={() => select({ periodMarker: PeriodMarker[showsNextPeriod ? 'None' : 'Probability'] })}
        />
      </DialogBody>
    </ConfirmFrame>
  )
}

interface MarkerRowProps {
  role: 'radio' | 'checkbox'
  name: string
  ticked: boolean
  /**
   * The row keeps no state. A radio row sets its own type, so pressing it again changes nothing,
   * while a checkbox row switches between "None" and "Probability".
   */
  onPress: () => void
}

function MarkerRow({ role, name, ticked, onPress }: MarkerRowProps) {
  // `checked` tells assistive technology what the tick shows to the eye, so both take the same
  // value.
  return (
    <Touchable role={role} checked={ticked} onPress={onPress} style={[styles.row, role === 'checkbox' && styles.apart]}>
      <VeltoText style={styles.name}>{name}</VeltoText>
      <RoundTick ticked={ticked} />
    </Touchable>
  )
}

/**
 * Each checkbox row draws the line above itself, so the divider stays right when the fertility row
 * is absent. `flexShrink` lets a long name wrap instead of pushing the tick out of the row.
 */
const styles = StyleSheet.create({
  row: { ...BaseStyles.flexRowAdjust, minHeight: 42, gap: 10 },
  apart: { minHeight: 50, borderTopWidth: 1, borderTopColor: getColor('Gray-15') },
  name: { ...getFont('Font-13B-Black20'), flexShrink: 1, textAlign: 'left' },
})
