/*
 * Shows the page of one application: a styled description, its screenshots, a grid of the other
 * applications and a fixed button to the store. The route parameters choose the application and
 * tell how many such pages lie beneath. A tap in the grid opens the same route again with another
 * key, so the pages form a stack whose height is limited here.
 */
import { useRef } from 'react'
import { ScrollView, type ScrollViewInstance, StyleSheet, View } from 'react-native'

import type { ScreenProps } from '@/framework/navigation/pages'
import { useService } from '@/framework/store/hooks'
import { BottomBtn } from '@/framework/ui/buttons/BottomBtn'
import { Gradually } from '@/framework/ui/gradual/Gradually'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { URLUtil } from '@/links'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'

import { useTrans } from '../AdI18n'
import { getLocalScreens } from '../catalogue/appPictures'
import { parseStyledText } from '../catalogue/parseStyledText'
import { DefaultDetailApp, getVeltoApp } from '../catalogue/VeltoApps'
import { AppGrid } from './AppGrid'
import { Screenshots } from './Screenshots'

/** From this depth on, a new page replaces the last one, so that there are never more than three. */
const MAX_PAGE_DEPTH = 2

/** One of the maker's applications: what it does, how it looks, and the way to its store page. */
export function VeltoAppInfo({ navigation, route }: ScreenProps<'VeltoAppInfo'>) {
  const { t, language } = useTrans()
  const server = useService('ServerService')
  const page = useRef<ScrollViewInstance>(null)
  const appKey = route.params?.appKey || DefaultDetailApp.appKey
  const pageDepth = route.params?.pageDepth ?? 0
  // A key that the catalogue does not know, like a missing one, leads to the default application.
  // Texts and pictures are therefore looked up with app.appKey and not with the key from the
  // route.
  const app = getVeltoApp(appKey) ?? DefaultDetailApp
  const appName = t(`ad.${app.appKey}Name`)

  function goAppStore() {
    const errorText = t('ad.searchApp', { appName })
    void URLUtil.goAppStorePage({ ...app, appName }, errorText, t('ad.appStore'), t('dlg.viewAppInfo'))
    // Neither call is awaited, so this records the tap, whether or not a store page opens.
    void server.saveUserAction('ClickVeltoAppStore', { appKey })
  }

  // From depth 0 a tap pushes depth 1, and from there depth 2. At depth 2 the page is replaced and
  // keeps its depth, since the number of pages beneath it has not changed. It has to be push and
  // not navigate, which would reuse the open page of the same name.
  function onNextApp(next: string) {
    if (pageDepth >= MAX_PAGE_DEPTH) navigation.replace('VeltoAppInfo', { appKey: next, pageDepth })
    else navigation.push('VeltoAppInfo', { appKey: next, pageDepth: pageDepth + 1 })
  }

  return (
    <View style={styles.screen}>
      <ScrollView ref={page} showsVerticalScrollIndicator={false} contentContainerStyle={styles.content}>
        <Gradually>
          <VeltoText style={styles.detail}>
            {parseStyledText(t(`ad.${app.appKey}Detail`)).map(({ text, style }, index) =>
              style ? (
                <VeltoText key={index} style={styles[style]}>
                  {text}
                </VeltoText>
              ) : (
                text
              ),
            )}
          </VeltoText>
          <Screenshots screens={getLocalScreens(app.appKey, language)} />
          <AppGrid
            ownKey={appKey}
            onOther={onNextApp}
            onSelf={() => page.current?.scrollTo({ y: 0, animated: true })}
          />
        </Gradually>
      </ScrollView>
      <BottomBtn title={t('ad.goDownload')} onPress={goAppStore} />
    </View>
  )
}

// If it were centred vertically, an emphasised part would not stand on the same line as the words around it.
const paragraph = { lineHeight: 26, textAlign: 'left', textAlignVertical: undefined } as const

/**
 * The styled parts of the description look up their style here by name, so black and red must
 * match the names that parseStyledText returns. The paragraph settings come after the font in all
 * three, which gives every part the same line height.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: getColor('White') },
  content: { paddingTop: 16, paddingBottom: LayoutConstants.pageMarginBottom },
  detail: { ...getFont('Font-14N-Black20'), ...paragraph, marginHorizontal: LayoutConstants.pageMargin },
  black: { ...getFont('Font-14B-Black20'), ...paragraph, color: '#000' },
  red: { ...getFont('Font-14B-Red40'), ...paragraph, color: '#FF7873' },
})
