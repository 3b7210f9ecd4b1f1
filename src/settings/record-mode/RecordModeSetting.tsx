import { ScrollView, StyleSheet, View } from 'react-native'

import { MaternalAppKey } from '@/app_modules/ad'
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
import type { Picture } from '@/resources/pictures/Picture'
import { useTrans } from '@/texts/AppI18n'

import { useModeCommand } from '../useModeCommand'

const CHOSEN_ICONS = {
  period: 'feeling-sunny-blue',
  health: 'note-blue',
  noPeriod: 'period-stop-mode-blue',
  pregnancy: 'pregnancy-mode-blue',
} as const satisfies Record<MemberRecordMode, CommonIconKey>

/** Switches a member's record mode. It starts no pregnancy; `PregnancyStartSetting` does. */
export function RecordModeSetting({ navigation, route }: ScreenProps<'RecordModeSetting'>) {
  const members = useService('MemberService')
  const member = useMember(route.params?.memberKey)
  const current = getRecordMode(member?.setting.recordMode).mode
  const run = useModeCommand()

  function onSelectMode(mode: MemberRecordMode) {
    if (member && mode !== current) void run(members.changeRecordMode(member, mode))
  }

  return (
    <ScrollView style={BaseStyles.basePage} contentContainerStyle={styles.page}>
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
      <View style={styles.rule} />
      <MaternalCard onPress={() => navigation.navigate('VeltoAppInfo', { appKey: MaternalAppKey, pageDepth: 0 })} />
    </ScrollView>
  )
}

function ModeCard({ info, isChosen, onPress }: { info: RecordModeInfo; isChosen: boolean; onPress: () => void }) {
  const { t } = useTrans()
  return (
    <Touchable role="radio" checked={isChosen} onPress={onPress} style={[styles.card, isChosen && styles.chosenCard]}>
      <CardContent
        icon={isChosen ? getCommIcon(CHOSEN_ICONS[info.mode]) : info.icon}
        name={t(info.nameKey)}
        description={t(info.descKey)}
        sign={isChosen ? 'tick-blue' : 'tick-gray'}
        isChosen={isChosen}
      />
    </Touchable>
  )
}

/** No mode of this application: it leads to the one that is made for it. */
function MaternalCard({ onPress }: { onPress: () => void }) {
  const { t } = useTrans()
  return (
    <Touchable onPress={onPress} style={styles.card}>
      <CardContent
        icon={getCommIcon('child-gray')}
        name={t('setting.maternalModeName')}
        description={t('setting.maternalModeDesc')}
        sign="arrow-gray"
      />
    </Touchable>
  )
}

interface CardContentProps {
  icon: Picture
  name: string
  description: string
  sign: CommonIconKey
  isChosen?: boolean
}

function CardContent({ icon, name, description, sign, isChosen }: CardContentProps) {
  return (
    <>
      <View style={[styles.disc, isChosen && styles.chosenDisc]}>
        <MyImage source={icon} style={styles.icon} />
      </View>
      <View style={styles.texts}>
        <VeltoText style={[getFont(isChosen ? 'Font-14B-Blue50' : 'Font-14B-Black20'), styles.text]}>{name}</VeltoText>
        <VeltoText style={[getFont(isChosen ? 'Font-12N-Blue40' : 'Font-12N-Gray50'), styles.text]}>
          {description}
        </VeltoText>
      </View>
      <View style={[styles.disc, styles.tickDisc, isChosen && styles.chosenDisc]}>
        <MyImage source={getCommIcon(sign)} style={styles.tick} />
      </View>
    </>
  )
}

const styles = StyleSheet.create({
  page: { gap: 14, padding: LayoutConstants.boxMargin },
  cards: { gap: 14 },
  rule: { height: 1, marginVertical: 4, marginHorizontal: 6, backgroundColor: getColor('Gray-15') },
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
