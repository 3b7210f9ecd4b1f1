import { Paths } from 'expo-file-system'
import { useImperativeHandle, useRef } from 'react'
import { WebView as NativeWebView } from 'react-native-webview'

import { device } from '../device'
import type { WebViewProps } from './types'

const isIOS = device.os === 'ios'

export function WebView({ ref, file, title, onNavigate }: WebViewProps) {
  const view = useRef<NativeWebView<object>>(null)
  useImperativeHandle(ref, () => ({ goBack: () => view.current?.goBack() }))
  return (
    <NativeWebView<object>
      ref={view}
      accessibilityLabel={title}
      source={{ uri: isIOS ? file : `file:///android_asset/privacy/${file}` }}
      // Without it iOS lets a page read only itself, not its style sheet or the page that it links to.
      allowingReadAccessToURL={isIOS ? Paths.bundle.uri : undefined}
      originWhitelist={['*']}
      scalesPageToFit
      thirdPartyCookiesEnabled={false}
      onNavigationStateChange={({ canGoBack }) => onNavigate(canGoBack)}
    />
  )
}
