/*
 * Turns typing into delayed searches and holds the text that the field shows. Each change of the
 * text starts a timer in an effect and cancels the one before, so a run of letters leads to one
 * call of onSearch with the last text. Clearing goes round the timer and reports the empty text
 * directly.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { MyImage } from '@/framework/ui/image/MyImage'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { getFieldStyle } from '@/framework/ui/text/getFieldStyle'
import { TextField } from '@/framework/ui/text/TextField'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

const PAUSE_MS = 500

/** Searches when she pauses in her typing, and at once when she clears the field. */
export function SearchBar({ onSearch }: { onSearch: (text: string) => void }) {
  const { t } = useTrans()
  // Null while nothing has been typed since the opening or the clearing.
  const [typed, setTyped] = useState<string | null>(null)

  // Lets the timer call the newest onSearch without making it a dependency. The notes page passes
  // a new function at each render, which would otherwise start the pause afresh.
  const search = useEffectEvent(onSearch)
  useEffect(() => {
    // Neither the opening nor a clearing starts a timer. Deleting the last letter by hand leaves
    // an empty string, not null, and so still searches after the pause.
    if (typed === null) return undefined
    const timer = setTimeout(() => search(typed), PAUSE_MS)
    // With "r" typed at 0 ms and "ra" at 300 ms, the first timer is cancelled and one search for
    // "ra" runs at 800 ms. Unmounting cancels it too.
    return () => clearTimeout(timer)
  }, [typed])

  function onClearSearch() {
    // The change to null also makes the effect clean up, so a pending search cannot bring the old
    // text back after the clearing.
    setTyped(null)
    onSearch('')
  }

  return (
    <View style={styles.bar}>
      <MyImage source={getBaseIcon('lineal-color', 'bar-search-unselected')} style={styles.searchIcon} />
      <TextField
        role="searchbox"
        aria-label={t('a11y.search')}
        placeholder={t('event.searchPlaceholder')}
        placeholderTextColor={getColor('Gray-40')}
        autoCorrect={false}
        autoComplete="off"
        autoCapitalize="none"
        enterKeyHint="search"
        value={typed ?? ''}
        onChangeText={setTyped}
        style={styles.field}
      />
      <Touchable label={t('a11y.clear')} style={styles.clear} onPress={onClearSearch}>
        <MyImage source={getBaseIcon('fill', 'cross-gray-circular')} style={styles.clearIcon} />
      </Touchable>
    </View>
  )
}

const styles = StyleSheet.create({
  bar: {
    ...BaseStyles.baseBoxWhite,
    ...BaseStyles.flexRowLeft,
    height: 50,
    marginTop: 15,
    marginBottom: 5,
    marginHorizontal: LayoutConstants.boxMargin,
  },
  searchIcon: { width: 20, height: 20, marginLeft: 16, marginRight: 10 },
  field: { ...getFieldStyle(getFont('Font-14N-Black20')), flex: 1, alignSelf: 'stretch', minWidth: 0 },
  clear: { ...BaseStyles.flexRowCenter, alignSelf: 'stretch', width: 48 },
  clearIcon: { width: 16, height: 16 },
})
