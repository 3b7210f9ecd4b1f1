import { useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { ScreenProps } from '@/framework/navigation/pages'
import { useService } from '@/framework/store/hooks'
import { BottomBtn } from '@/framework/ui/buttons/BottomBtn'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { MyImage } from '@/framework/ui/image/MyImage'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { type MarkerShape, markerShapes, themeMarkerIcons } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { CornerTick } from '../../parts/CornerTick'
import { Card, CardList } from '../parts/Card'
import { Grid } from '../parts/Grid'
import { withFocusSlot } from './focusSlots'

/** The second step: the icon of a focus slot. Only its confirmation writes the slot. */
export function SelectFocusEventIcon({ navigation, route: { params } }: ScreenProps<'SelectFocusEventIcon'>) {
  const { t } = useTrans()
  const members = useService('MemberService')
  const showFailure = useFailureNotice()
  const [iconKey, setIconKey] = useState(params.selectedIconKey || 'flag-red')
  const isSaving = useRef(false)

  async function save() {
    const event = { eventType: params.selectedEventType, value: params.selectedValue ?? null, iconKey }
    const saved = await members.updateMember(params.memberKey || members.getCurMemberKey(), (member) =>
      withFocusSlot(member, params.slotIndex ?? 0, event),
    )
    if (saved && navigation.isFocused()) navigation.pop(2)
  }

  function confirm() {
    if (isSaving.current || !navigation.isFocused()) return
    isSaving.current = true
    void save()
      .catch(showFailure)
      .finally(() => (isSaving.current = false))
  }

  return (
    <View style={BaseStyles.basePage}>
      <CardList
        role="radiogroup"
        accessibilityLabel={t('titles.selectFocusEventIconTitle')}
        contentContainerStyle={styles.list}
      >
        {markerShapes.map((shape) => (
          <ShapeCard
            key={shape}
            shape={shape}
            chosenKey={iconKey.startsWith(shape) ? iconKey : undefined}
            onChoose={setIconKey}
          />
        ))}
      </CardList>
      <BottomBtn
        title={t('common.confirm')}
        previousText={t('setting.previousStep')}
        onPress={confirm}
        onPrevious={() => navigation.isFocused() && navigation.goBack()}
      />
    </View>
  )
}

interface ShapeCardProps {
  shape: MarkerShape
  chosenKey: string | undefined
  onChoose: (iconKey: string) => void
}

function ShapeCard({ shape, chosenKey, onChoose }: ShapeCardProps) {
  const { t } = useTrans()
  const name = t(`types.theme_icon_${shape === 'four-pointed-star' ? 'four_pointed_star' : shape}`)
  return (
    <Card style={styles.card}>
      <Grid
        items={themeMarkerIcons.filter((icon) => icon.shape === shape)}
        columns={5}
        renderItem={({ key, theme, source }) => (
          <Touchable
            role="radio"
            label={`${name}, ${t(`a11y.color_${theme}`)}`}
            checked={key === chosenKey}
            style={styles.cell}
            onPress={() => onChoose(key)}
          >
            <View style={styles.box}>
              <MyImage source={source} style={styles.icon} />
              {key === chosenKey && <CornerTick color="pink" />}
            </View>
          </Touchable>
        )}
      />
    </Card>
  )
}

const styles = StyleSheet.create({
  list: { paddingBottom: 100 },
  card: { padding: 10 },
  cell: { ...BaseStyles.flexColumnCenter, height: 48 },
  box: { ...BaseStyles.flexColumnCenter, width: 36, height: 36 },
  icon: { width: 24, height: 24 },
})
