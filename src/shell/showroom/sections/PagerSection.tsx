/*
 * Gives each event group a pager page holding the same twenty letters to sort. The list tells
 * through `onScrollEnableChange` whether scrolling is allowed; `PagerSection` keeps that in
 * `canSwipe` and passes it to the pager, so a drag in a page can stop the page from being swiped
 * away. Sorting, taps on rows, page changes and sharing all write to one report line, where the
 * latest replaces the one before.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { MyImage } from '@/framework/ui/image/MyImage'
import { SwiperPage } from '@/framework/ui/pager/SwiperPage'
import { DraggableSortList } from '@/framework/ui/sortable/DraggableSortList'
import { SortHandle } from '@/framework/ui/sortable/SortHandle'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'

import { useEventGroups } from '../samples'
import { Report } from '../Specimen'

/**
 * Each letter is its own key in the list, so the letters must stay unique.
 */
const LETTERS = 'ABCDEFGHIJKLMNOPQRST'.split('')

/** Sortable lists inside a pager, where swiping, scrolling and dragging compete for one finger. */
export function PagerSection() {
  const [report, setReport] = useState('')
  // One flag for all pages: whichever list sets it to false must set it to true again, or the
  // pager stays locked.
  const [canSwipe, setCanSwipe] = useState(true)
  // Only the third group, at index 2, gets a true `followSpliter`.
  const items = useEventGroups().map((group, index) => ({ ...group, followSpliter: index === 2 }))
  return (
    <>
      <SwiperPage
        items={items}
        loadMinimal
        scrollEnabled={canSwipe}
        bgColor={getColor('Gray-08')}
        onShare={() => setReport('Share')}
        onSelectKeyChange={setReport}
        renderPage={({ key }) => (
          <Letters
            holdMs={key === 'status' ? undefined : 200}
            onReport={setReport}
            onScrollEnableChange={setCanSwipe}
          />
        )}
      />
      <Report>{report}</Report>
    </>
  )
}

interface LettersProps {
  /**
   * Undefined on the `status` page and 200 on the others, so both ways of starting a drag can be
   * tried. The hint tests for truthiness, so 0 would read like undefined.
   */
  holdMs: number | undefined
  onReport: (report: string) => void
  onScrollEnableChange: (enabled: boolean) => void
}

/**
 * The sorted order goes into the report only and isn't written back to `items`, which remains the
 * constant alphabet on every render.
 */
function Letters({ holdMs, onReport, onScrollEnableChange }: LettersProps) {
  return (
    <DraggableSortList
      items={LETTERS}
      keyExtractor={(letter) => letter}
      contentContainerStyle={styles.card}
      renderHeader={() => (
        <VeltoText style={styles.hint}>{holdMs ? 'Hold a handle, then drag' : 'Drag a handle'}</VeltoText>
      )}
      renderItem={(letter) => (
        <View style={styles.row}>
          <Touchable style={styles.name} onPress={() => onReport(`Row ${letter}`)}>
            <VeltoText style={getFont('Font-13B-Black20')}>Row {letter}</VeltoText>
          </Touchable>
          <SortHandle name={letter} holdMs={holdMs} style={styles.handle}>
            <MyImage source={getBaseIcon('fill', 'sort-yellow-circular-white-border')} style={styles.icon} />
          </SortHandle>
        </View>
      )}
      onItemsSorted={(letters, from, to) => onReport(`${from} to ${to}: ${letters.join('')}`)}
      onScrollEnableChange={onScrollEnableChange}
    />
  )
}

const styles = StyleSheet.create({
  card: { ...BaseStyles.baseBoxWhite, margin: 20 },
  hint: { ...getFont('Font-12N-Black10'), marginTop: 16 },
  row: { ...BaseStyles.flexRow, height: 60 },
  name: { ...BaseStyles.flexRowLeft, flex: 1, paddingLeft: 25 },
  handle: { ...BaseStyles.flexRowCenter, width: 70 },
  icon: { width: 24, height: 24 },
})
