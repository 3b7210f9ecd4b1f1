import { useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { useLanguage } from '@/framework/i18n/I18nCore'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useScreenStands } from '@/framework/navigation/ScreenBody'
import { useLeaveGuard } from '@/framework/navigation/useLeaveGuard'
import { WebView } from '@/platform/web-view'
import type { WebViewHandle } from '@/platform/web-view/types'
import { getColor } from '@/resources/colors'
import { useTrans } from '@/texts/AppI18n'

import { getPageFile, toPageKey } from './legalPages'

/** One of the legal pages. Going back first undoes the links that she has followed in it. */
export function PrivacyPolicy({ route }: ScreenProps<'PrivacyPolicy'>) {
  const { t } = useTrans()
  const language = useLanguage()
  const webView = useRef<WebViewHandle>(null)
  const [canGoBack, setCanGoBack] = useState(false)
  const pageKey = toPageKey(route.params?.pageKey)
  const title = t(`policy.${pageKey}`)

  useLeaveGuard({ holds: () => canGoBack, ask: () => webView.current?.goBack() })

  // To make a web view holds up the whole phone, so the screen slides in first. It stays while the screen slides out.
  const stands = useScreenStands()
  const [hasStood, setHasStood] = useState(stands)
  if (stands && !hasStood) setHasStood(true)

  return (
    <View style={styles.page}>
      {hasStood && (
        <WebView ref={webView} file={getPageFile(pageKey, language)} title={title} onNavigate={setCanGoBack} />
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1, padding: 15, backgroundColor: getColor('White') },
})
