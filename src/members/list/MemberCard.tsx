import { StyleSheet, View } from 'react-native'

import type { MemberRecord } from '@/domain/records'
import { KnownLang } from '@/framework/constants'
import { useRead } from '@/framework/store/hooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { SortHandle } from '@/framework/ui/sortable/SortHandle'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { RoundTick } from '@/framework/ui/tick/RoundTick'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { shrinkToFit } from '@/platform/fonts/shrinkToFit'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getIcon } from '@/resources/pictures/FrameworkIcons'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { MemberHead } from '../MemberHead'
import type { ListMode } from './ListBar'
import { MemberFacts } from './MemberFacts'

interface MemberCardProps {
  member: MemberRecord
  mode: ListMode
  isCurrent: boolean
  isLifted: boolean
  onPress: () => void
  onChoose: () => void
  onInvite: () => void
}

export function MemberCard({ member, mode, isCurrent, isLifted, onPress, onChoose, onInvite }: MemberCardProps) {
  const { t } = useTrans()
  const { name, isShared, isWritable } = useRead(({ MemberService: members }) => ({
    name: [members.getMemberName(member), members.getMemberOwnerName(member)].filter(Boolean).join(' @ '),
    isShared: members.isFromNetwork(member),
    isWritable: members.isMemberAuthed(member, true),
  }))
  const use = t(isWritable ? 'setting.recording' : 'setting.viewing')

  const body = (
    <>
      <View style={styles.head}>
        <MemberHead member={member} size={44} />
        <View style={styles.names}>
          <VeltoText key={name} {...shrinkToFit(0.6)} style={styles.name}>
            {name}
          </VeltoText>
          <VeltoText style={styles.origin}>{t(isShared ? 'setting.network' : 'setting.local')}</VeltoText>
        </View>
        <ModeMark mode={mode} />
      </View>
      <MemberFacts member={member} />
    </>
  )

  return (
    <View role="group" aria-label={name} style={[styles.card, isLifted && BaseStyles.floatingBox]}>
      {mode === 'sort' ? (
        <SortHandle name={name} style={styles.body}>
          {body}
        </SortHandle>
      ) : (
        <Touchable
          label={mode === 'delete' ? `${t('a11y.delete')} ${name}` : undefined}
          onPress={onPress}
          style={styles.body}
        >
          {body}
        </Touchable>
      )}
      <View style={styles.foot}>
        <Touchable
          role="radio"
          label={`${use}: ${name}`}
          checked={isCurrent}
          onPress={onChoose}
          style={[styles.action, styles.wide]}
        >
          <RoundTick ticked={isCurrent} />
          <VeltoText
            maxFontSizeMultiplier={LARGEST_IN_FOOT}
            style={getFont(isCurrent ? 'Font-13B-Black20' : 'Font-13B-Gray55')}
          >
            {use}
          </VeltoText>
        </Touchable>
        {!isShared && (
          <Touchable onPress={onInvite} style={styles.action}>
            <MyImage source={getBaseIcon('lineal-color', 'share')} style={styles.share} />
            <VeltoText maxFontSizeMultiplier={LARGEST_IN_FOOT} style={getFont('Font-13B-Black20')}>
              {t('setting.inviteCode')}
            </VeltoText>
          </Touchable>
        )}
      </View>
      {isCurrent && <CurrentTab />}
    </View>
  )
}

function ModeMark({ mode }: { mode: ListMode }) {
  const { t } = useTrans()
  if (mode !== 'normal') {
    const picture = mode === 'sort' ? 'sort-yellow-circular-white-border' : 'delete-red-circular-white-border'
    return <MyImage source={getBaseIcon('fill', picture)} style={styles.mark} />
  }
  return (
    <View style={styles.details}>
      <VeltoText style={getFont('Font-12N-Gray50')}>{t('setting.detail')}</VeltoText>
      <MyImage source={getIcon('button-triangle-arrow-right')} style={styles.arrow} />
    </View>
  )
}

/** Chinese signs stand one below the other; a Latin word is turned instead. */
function CurrentTab() {
  const { t, language } = useTrans()
  const word = t('setting.current')
  const isTurned = language === KnownLang.en
  return (
    <View style={styles.tab}>
      <VeltoText allowFontScaling={false} style={[styles.tabText, isTurned && styles.turned]}>
        {isTurned ? word : Array.from(word).join('\n')}
      </VeltoText>
    </View>
  )
}

const LARGEST_IN_FOOT = 1.4
const PADDING = 20
const TAB = { width: 16, height: 40 }

const styles = StyleSheet.create({
  card: { ...BaseStyles.baseBoxWhite, marginVertical: 8, marginHorizontal: LayoutConstants.boxMargin },
  body: { paddingHorizontal: PADDING, paddingTop: 18, paddingBottom: 16 },
  head: { ...BaseStyles.flexRowLeft, gap: 12 },
  names: { flex: 1, gap: 2 },
  name: { ...getFont('Font-16B-Black20'), textAlign: 'left' },
  origin: { ...getFont('Font-11N-Gray50'), textAlign: 'left' },
  mark: { width: 26, height: 26 },
  details: { ...BaseStyles.flexRowRight, gap: 8 },
  arrow: { width: 7, height: 14 },
  foot: {
    ...BaseStyles.flexRowLeft,
    gap: 16,
    marginHorizontal: PADDING,
    borderTopWidth: 1,
    borderTopColor: getColor('Gray-15'),
  },
  action: { ...BaseStyles.flexRowLeft, minHeight: 50, gap: 8 },
  wide: { flex: 1 },
  share: { width: 18, height: 18 },
  tab: {
    ...BaseStyles.flexColumnCenter,
    ...TAB,
    position: 'absolute',
    top: 20,
    left: -TAB.width / 2,
    borderRadius: 6,
    backgroundColor: getColor('Green-40'),
    pointerEvents: 'none',
  },
  tabText: { ...getFont('Font-10B-White'), lineHeight: 13 },
  turned: { width: TAB.height, transform: [{ rotate: '-90deg' }] },
})
