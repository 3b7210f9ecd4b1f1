import { ScrollView, StyleSheet, View } from 'react-native'

import { getRecordMode, type MemberRecordMode, type RecordModeInfo, RecordModes } from '@/domain/members/RecordMode'
import { useMember } from '@/engine/members/memberHooks'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useService } from '@/framework/store/hooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { type CommonIconKey, getCommIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { useModeCommand } from '../useModeCommand'

const CHOSEN_ICONS = {
  period: 'feeling-sunny-blue',
  health: 'note-blue',
  noPeriod: 'period-stop-mode-blue',
  pregnancy: 'pregnancy-mode-blue',
} as const satisfies Record<MemberRecordMode, CommonIconKey>

/** Switches a member's record mode. It starts no pregnancy; `PregnancyStartSetting` does. */
export function RecordModeSetting({ route }: ScreenProps<'RecordModeSetting'>) {
  const members = useService('MemberService')
  const member = useMember(route.params?.memberKey)
  const current = getRecordMode(member?.setting.recordMode).mode
  const run = useModeCommand()

  function onSelectMode(mode: MemberRecordMode) {
    if (member && mode !== current) void run(members.changeRecordMode(member, mode))
  }

  return (
    <ScrollView style={BaseStyles.basePage}>
      <View role="radiogroup" style={styles.cards}>
        {RecordModes.map((info) => (
          <ModeCard
            key={info.mode}
            info={info}
            isChosen={info.mode === current}
            onPress={() => onSelectMode(info.mode)}
          />
        ))}
      </View>
    </ScrollView>
  )
}

function ModeCard({ info, isChosen, onPress }: { info: RecordModeInfo; isChosen: boolean; onPress: () => void }) {
  const { t } = useTrans()
  return (
    <Touchable role="radio" checked={isChosen} onPress={onPress} style={[styles.card, isChosen && styles.chosenCard]}>
      <View style={[styles.disc, isChosen && styles.chosenDisc]}>
        <MyImage source={isChosen ? getCommIcon(CHOSEN_ICONS[info.mode]) : info.icon} style={styles.icon} />
      </View>
      <View style={styles.texts}>
        <VeltoText style={[getFont(isChosen ? 'Font-14B-Blue50' : 'Font-14B-Black20'), styles.text]}>
          {t(info.nameKey)}
        </VeltoText>
        <VeltoText style={[getFont(isChosen ? 'Font-12N-Blue40' : 'Font-12N-Gray50'), styles.text]}>
          {t(info.descKey)}
        </VeltoText>
      </View>
      <View style={[styles.disc, styles.tickDisc, isChosen && styles.chosenDisc]}>
        <MyImage source={getCommIcon(isChosen ? 'tick-blue' : 'tick-gray')} style={styles.tick} />
      </View>
    </Touchable>
  )
}

const styles = StyleSheet.create({
  cards: { gap: 14, padding: LayoutConstants.boxMargin },
  card: { ...BaseStyles.baseBoxWhite, ...BaseStyles.flexRowLeft, minHeight: 80, gap: 12, padding: 14 },
  chosenCard: { borderColor: getColor('Blue-20'), backgroundColor: getColor('Blue-10') },
  disc: { ...BaseStyles.flexRowCenter, width: 50, height: 50, borderRadius: 25, backgroundColor: getColor('Gray-03') },
  tickDisc: { width: 40, height: 40 },
  chosenDisc: { backgroundColor: getColor('White') },
  icon: { width: 24, height: 24 },
  texts: { flex: 1, gap: 3 },
  text: { textAlign: 'left' },
  tick: { width: 18, height: 18 },
})
