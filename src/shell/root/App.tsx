import { useEffect, useState } from 'react'
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native'
import { GestureHandlerRootView } from 'react-native-gesture-handler'
import { initialWindowMetrics, SafeAreaProvider, useSafeAreaInsets } from 'react-native-safe-area-context'

import { MergeQuestion } from '@/account'
import { useLanguage } from '@/framework/i18n/I18nCore'
import { AppNavigator } from '@/framework/navigation/AppNavigator'
import { ModuleManagerContext } from '@/framework/store/hooks'
import { DeviceUtil } from '@/framework/util/DeviceUtil'
import { host } from '@/platform/host'
import { getColor } from '@/resources/colors'
import { LockCover, LockGate } from '@/settings'

import { application } from '../application'
import { CrashGuard } from './CrashGuard'
import { GlobalLoading } from './GlobalLoading'
import { JumpConfirm } from './JumpConfirm'
import { installScriptErrorHandler } from './scriptErrors'
import { OpenElsewhere, OpenFailed } from './StartNotice'
import { UnreadableNotice } from './UnreadableNotice'
import { useBadgeReset } from './useBadgeReset'
import { useForegroundSync } from './useForegroundSync'
import { useGoneMembers } from './useGoneMembers'
import { useStartup } from './useStartup'

installScriptErrorHandler()

/** A layout that differs by less than this from the known size is the same screen, rounded another way. */
const SIZE_TOLERANCE = 10

export function App() {
  return (
    <GestureHandlerRootView style={styles.root}>
      <SafeAreaProvider initialMetrics={initialWindowMetrics}>
        <ModuleManagerContext value={application}>
          <Root />
        </ModuleManagerContext>
      </SafeAreaProvider>
    </GestureHandlerRootView>
  )
}

function Root() {
  const { startup, retry } = useStartup()
  const [isMeasured, setMeasured] = useState(DeviceUtil.isIOS)
  const insets = useSafeAreaInsets()
  const language = useLanguage()

  useEffect(() => host.styleSystemBars(), [])
  useEffect(() => host.setLanguage(language), [language])
  useBadgeReset()
  useGoneMembers(startup.state === 'loaded')
  useForegroundSync(startup.state === 'loaded')

  const measure = (event: LayoutChangeEvent) => {
    noteDisplaySize(event)
    setMeasured(true)
  }

  return (
    <View
      style={[styles.root, DeviceUtil.isAndroid && { paddingBottom: insets.bottom }]}
      onLayout={DeviceUtil.isAndroid ? measure : undefined}
    >
      {startup.state === 'failed' && <OpenFailed onRetry={retry} />}
      {startup.state === 'openElsewhere' && <OpenElsewhere />}
      {startup.state === 'loaded' && isMeasured && (
        <CrashGuard>
          <LockGate>
            <AppNavigator
              index={startup.firstRoute}
              pages={application.getPages()}
              Cover={LockCover}
              onReady={() => host.hideSplash()}
            />
            <UnreadableNotice />
            <JumpConfirm />
            <MergeQuestion />
          </LockGate>
        </CrashGuard>
      )}
      {(startup.state === 'waiting' || startup.state === 'loaded') && <GlobalLoading />}
    </View>
  )
}

function noteDisplaySize({ nativeEvent: { layout } }: LayoutChangeEvent): void {
  const differs = (measured: number, known: number) => measured > 0 && Math.abs(measured - known) >= SIZE_TOLERANCE
  if (differs(layout.height, DeviceUtil.displayHeight)) DeviceUtil.displayHeight = layout.height
  if (differs(layout.width, DeviceUtil.displayWidth)) DeviceUtil.displayWidth = layout.width
}

const styles = StyleSheet.create({
  root: { flex: 1, backgroundColor: getColor('White') },
})
