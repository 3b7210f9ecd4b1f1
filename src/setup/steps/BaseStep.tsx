import { type ReactNode, useSyncExternalStore } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import Animated, { css } from 'react-native-reanimated'

import type { InitSetting } from '@/domain/members/InitSetting'
import { BottomBtn } from '@/framework/ui/buttons/BottomBtn'
import { useHeaderTop } from '@/framework/ui/header/HeaderBar'
import { MyImage } from '@/framework/ui/image/MyImage'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { softKeyboard } from '@/platform/keyboard'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getCommIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { mainButton } from '../mainButton'

/** Kept free for each side button whether it is there or not, so that the main button has one size on all pages. */
const SIDE_WIDTH = 74

interface FrameProps {
  title: string
  subTitle: string
  /** Counts from 0. */
  step: number
  totalSteps: number
  canPrev: boolean
  canSkip?: boolean
  prevTitle?: string
  skipTitle?: string
  nextTitle?: string
  /** Greys the main button out. */
  isWaiting?: boolean
  onPrev: () => void
  onNext: () => void
  onSkip?: () => void
}

/** New answers, or a change of the latest ones. */
export type NextAnswers = InitSetting | ((latest: InitSetting) => InitSetting)

/**
 * What a page gets. It passes all of it to `BaseStep`, but replaces `onNext` or `onSkip` where it must check something.
 */
export interface StepProps extends FrameProps {
  setting: InitSetting
  onUpdateSetting: (next: NextAnswers) => void
  /** Both take the answers when the tap itself changes them. */
  onNext: (next?: NextAnswers) => void
  onSkip: (next?: NextAnswers) => void
}

/** The frame of every page: the question and its number, the page's content, and the moves. */
export function BaseStep({ children, ...props }: FrameProps & { children: ReactNode }) {
  const { t } = useTrans()
  const { screenWidth } = useLayout()
  const paddingTop = useHeaderTop()
  const paddingBottom = useSyncExternalStore(softKeyboard.subscribe, softKeyboard.getHeight)

  return (
    <View style={[styles.fill, { paddingTop, paddingBottom }]}>
      <Header {...props} />
      <Animated.View style={motion.arriving}>
        <ScrollView
          alwaysBounceVertical={false}
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={styles.content}
        >
          {children}
        </ScrollView>
      </Animated.View>
      <BottomBtn
        title={props.nextTitle ?? t('setup.nextStep')}
        btnStyle={[mainButton, { maxWidth: screenWidth - 2 * SIDE_WIDTH }, props.isWaiting && styles.waiting]}
        disabled={props.isWaiting}
        onPress={props.onNext}
        previousText={props.canPrev ? (props.prevTitle ?? t('setup.preStep')) : undefined}
        onPrevious={props.onPrev}
        cancelText={props.canSkip ? (props.skipTitle ?? t('setup.skipStep')) : undefined}
        onCancel={props.onSkip}
      />
    </View>
  )
}

function Header({ title, subTitle, step, totalSteps }: FrameProps) {
  return (
    <View style={styles.header}>
      <View style={styles.titleRow}>
        <MyImage source={getCommIcon('next')} style={styles.arrow} />
        <VeltoText role="heading" style={styles.title}>
          {title}
        </VeltoText>
        {subTitle ? <VeltoText style={styles.counter}>{`${step + 1}/${totalSteps}`}</VeltoText> : null}
      </View>
      <VeltoText style={styles.subTitle}>{subTitle}</VeltoText>
    </View>
  )
}

const ARROW_SIZE = 20
const ARROW_GAP = 8
const TITLE_LINE = 27

const styles = StyleSheet.create({
  fill: { flex: 1 },
  waiting: { backgroundColor: getColor('Gray-20') },
  header: { paddingTop: 20, paddingBottom: 8, paddingHorizontal: 20, gap: 2 },
  // The arrow and the counter keep to the first line of a title that needs two.
  titleRow: { ...BaseStyles.flexRow, gap: ARROW_GAP },
  arrow: { width: ARROW_SIZE, height: TITLE_LINE },
  title: { ...getFont('Font-20B-Black40'), flex: 1, lineHeight: TITLE_LINE, textAlign: 'left' },
  counter: { ...getFont('Font-14B-Gray55'), lineHeight: TITLE_LINE },
  subTitle: { ...getFont('Font-14N-Gray60'), marginLeft: ARROW_SIZE + ARROW_GAP, textAlign: 'left' },
  content: { flexGrow: 1, paddingHorizontal: 20, paddingVertical: 16 },
})

const motion = css.create({
  arriving: { flex: 1, animationName: css.keyframes({ from: { opacity: 0 } }), animationDuration: 180 },
})
