/*
 * Shows two folding explanations and, below them, the cycles of a year as cards, one of which is
 * open at first. The page owns the scroll view and its measured height; the cycle list measures
 * the open card and asks the page to scroll once both sizes are known. The cycles are read from
 * the period service once and then kept while the page is mounted. Whether an explanation is open
 * is a stored setting, whereas the state of a cycle card lives only in the card.
 */
import { startTransition, useEffect, useEffectEvent, useOptimistic, useRef, useState } from 'react'
import { type LayoutRectangle, ScrollView, type ScrollViewInstance, StyleSheet, View } from 'react-native'

import type { FertilityCycle } from '@/engine/cycle/fertility/fertilityCycles'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useRead, useService, useSetting } from '@/framework/store/hooks'
import { BottomBtn } from '@/framework/ui/buttons/BottomBtn'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { afterBuilding } from '@/framework/ui/gradual/buildTurns'
import { Gradually } from '@/framework/ui/gradual/Gradually'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import { pageStyles } from '../pageStyles'
import { SectionTitle } from '../SectionTitle'
import { CycleCard } from './CycleCard'
import { findDefaultCycle, getWindow, needsScroll } from './cycleRows'
import { FoldCard } from './FoldCard'

const NOTES = ['event.note1', 'event.note2', 'event.note3'] as const

/** The estimated chance of conception on each day of a year's cycles, beside the intimacy she has logged. */
export function FertilityInfoPage({ navigation, route }: ScreenProps<'FertilityInfo'>) {
  const { t } = useTrans()
  const list = useRef<ScrollViewInstance>(null)
  // 0 stands for not measured yet, and holds back any scrolling until a real height replaces it.
  const [listHeight, setListHeight] = useState(0)

  // The fragment makes titles and explanations a single child of `Gradually`, with the cycles as
  // the second.
  return (
    <View style={BaseStyles.basePage}>
      <ScrollView
        ref={list}
        showsVerticalScrollIndicator={false}
        contentContainerStyle={pageStyles.column}
        // Only the first measurements count: after them the list is hers to scroll.
        onLayout={({ nativeEvent: { layout } }) => setListHeight((first) => first || layout.height)}
      >
        <Gradually>
          <>
            <SectionTitle title={t('event.fertilityExplanation')} />
            <Explanation
              setting="fertilityPrincipleOpen"
              title={t('event.principle')}
              paragraphs={[t('event.principleDesc')]}
            />
            <Explanation
              setting="fertilityNotesOpen"
              title={t('event.notes')}
              paragraphs={NOTES.map((key, index) => `${index + 1}. ${t(key)}`)}
            />
            <SectionTitle title={t('event.cycleProbability')} />
          </>
          <Cycles {...route.params} listHeight={listHeight} scrollTo={(y) => list.current?.scrollTo({ y })} />
        </Gradually>
      </ScrollView>
      <BottomBtn
        title={t('dlg.ok')}
        btnStyle={styles.button}
        onPress={() => navigation.isFocused() && navigation.goBack()}
      />
    </View>
  )
}

/**
 * The route may come without parameters. `NonNullable` takes that case out of the type, and
 * spreading undefined in the page simply adds no props.
 */
type CyclesProps = NonNullable<ScreenProps<'FertilityInfo'>['route']['params']> & {
  listHeight: number
  scrollTo: (y: number) => void
}

/** The cards of the cycles. To work out a year takes a moment, so the page comes in before them. */
function Cycles({ memberKey, dateTime, listHeight, scrollTo }: CyclesProps) {
  const { t } = useTrans()
  // A missing `dateTime`, or 0, means no entry day: the window then ends today and the first cycle
  // in the list opens.
  const entryDay = dateTime ? DateTimeUtil.getTodayTime(dateTime) : undefined
  const cycles = useCycles(memberKey, entryDay)
  const defaultCycle = findDefaultCycle(cycles, entryDay)

  const [openedCard, setOpenedCard] = useState<LayoutRectangle>()
  // 0 means stay at the top. In a list 600 high, a later card at 560 would show only 40 of the 52
  // its header needs, so the target is 560. The first card at 560 has its top edge in view, and
  // the list stays put.
  const scrollTarget =
    openedCard && listHeight > 0 && needsScroll(openedCard, defaultCycle === cycles[0], listHeight) ? openedCard.y : 0
  // `scrollTo` is a new function at each render of the page. As an effect event this call sees the
  // latest one without being a dependency, so the effect runs again only when the target changes.
  const scroll = useEffectEvent(() => scrollTo(scrollTarget))
  useEffect(() => (scrollTarget ? afterBuilding(() => scroll(), 0) : undefined), [scrollTarget])

  // Has to stay below the hooks: the list can be empty in one render and filled in the next, and
  // React needs the same hooks in both.
  if (cycles.length === 0) {
    return (
      <View style={styles.noData}>
        <VeltoText style={getFont('Font-12N-Gray55')}>{t('event.noCycleData')}</VeltoText>
      </View>
    )
  }
  // Only the default card is measured, and only its first layout is kept. Folding cards later
  // moves it but does not scroll the list again.
  return (
    <Gradually step={4}>
      {cycles.map((cycle) => (
        <View
          key={cycle.key}
          onLayout={
            cycle === defaultCycle
              ? ({ nativeEvent: { layout } }) => setOpenedCard((first) => first ?? layout)
              : undefined
          }
        >
          <CycleCard cycle={cycle} opensByDefault={cycle === defaultCycle} />
        </View>
      ))}
    </Gradually>
  )
}

/** Worked out once, so that the cards do not shift under her while she reads. */
function useCycles(givenKey: string | undefined, entryDay: number | undefined): readonly FertilityCycle[] {
  // Filled by the first read that succeeds; an empty list counts as one and is kept too. The
  // checks for loaded data and for the member come before `kept`, so the cycles disappear if
  // fertility is no longer offered and return unchanged if it is again.
  const [kept, keep] = useState<FertilityCycle[]>()
  const cycles = useRead(({ MemberService: members, PeriodService: periods }) => {
    const memberKey = givenKey || members.getCurMemberKey()
    const isOffered = members.isMemberAuthed(members.getMember(memberKey)) && periods.isFertilityAvailable(memberKey)
    if (!periods.isDataLoaded() || !isOffered) return undefined
    return kept ?? periods.getFertilityListCycles(memberKey, ...getWindow(entryDay, DateTimeUtil.getTodayTime()))
  })
  // Setting state while rendering is allowed here because `!kept` lets it happen just once; React
  // then renders again straight away.
  if (cycles && !kept) keep(cycles)
  return cycles ?? []
}

interface ExplanationProps {
  setting: 'fertilityPrincipleOpen' | 'fertilityNotesOpen'
  title: string
  paragraphs: string[]
}

function Explanation({ setting, title, paragraphs }: ExplanationProps) {
  const periods = useService('PeriodService')
  const showFailure = useFailureNotice()
  // A setting that was never stored counts as open. The optimistic value lasts while the save
  // runs; afterwards the stored one shows again, so a failed save puts the card back as it was.
  const [isOpen, showOpen] = useOptimistic(useSetting(setting) ?? true)

  const onToggle = () =>
    startTransition(async () => {
      // Has to be called inside the transition, before the wait, for the card to react to the tap
      // at once. Catching the failure here keeps it from reaching an error boundary.
      showOpen(!isOpen)
      await periods.saveSetting(setting, !isOpen).catch(showFailure)
    })

  return (
    <FoldCard {...{ title, isOpen, onToggle }}>
      {paragraphs.map((text) => (
        <VeltoText key={text} style={styles.paragraph}>
          {text}
        </VeltoText>
      ))}
    </FoldCard>
  )
}

const styles = StyleSheet.create({
  paragraph: { ...getFont('Font-12N-Black10'), marginVertical: 2, lineHeight: 19, textAlign: 'left' },
  noData: { ...BaseStyles.baseBoxWhite, marginTop: 10, paddingHorizontal: 20, paddingVertical: 30 },
  button: { width: 220 },
})
