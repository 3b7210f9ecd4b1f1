/*
 * Draws the application from the outermost wrappers down to the navigator. The startup state
 * decides what is visible: a spinner, one of the notices, or the screens with the dialogs and
 * helpers that need loaded data. The error handler is installed and the opening of the database
 * begun when this module is evaluated, before anything renders.
 */
import { useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { GestureHandlerRootView } from 'react-native-gesture-handler'
import { initialWindowMetrics, SafeAreaProvider, useSafeAreaInsets } from 'react-native-safe-area-context'

import { AccountEndNotice, MergeQuestion } from '@/account'
import { useLanguage } from '@/framework/i18n/I18nCore'
import { AppNavigator } from '@/framework/navigation/AppNavigator'
import { ModuleManagerContext } from '@/framework/store/hooks'
import { LoadingSpinner } from '@/framework/ui/spinner/LoadingSpinner'
import { LetterScale } from '@/framework/ui/text/LetterScale'
import { DeviceUtil } from '@/framework/util/DeviceUtil'
import { appEvents } from '@/platform/app-events'
import { host } from '@/platform/host'
import { softKeyboard } from '@/platform/keyboard'
import { getColor } from '@/resources/colors'
import { LockCover, LockGate } from '@/settings'

import { application } from '../application'
import { CrashGuard } from './CrashGuard'
import { GlobalLoading } from './GlobalLoading'
import { JumpConfirm } from './JumpConfirm'
import { PhoneFollower } from './PhoneFollower'
import { RootDoor } from './RootDoor'
import { installScriptErrorHandler } from './scriptErrors'
import { FileUnusable, OpenElsewhere, OpenFailed } from './StartNotice'
import { StartOverQuestion } from './StartOverQuestion'
import { UnreadableNotice } from './UnreadableNotice'
import { useBadgeReset } from './useBadgeReset'
import { useForegroundSync } from './useForegroundSync'
import { useGoneMembers } from './useGoneMembers'
import { getFirstRoute, openDatabaseAhead, startOver, useStartup } from './useStartup'

installScriptErrorHandler()
openDatabaseAhead()

export function App() {
  return (
    <RootDoor>
      <GestureHandlerRootView style={styles.root}>
        <SafeAreaProvider initialMetrics={initialWindowMetrics}>
          <LetterScale>
            <ModuleManagerContext value={application}>
              <Root />
            </ModuleManagerContext>
          </LetterScale>
        </SafeAreaProvider>
      </GestureHandlerRootView>
    </RootDoor>
  )
}

/**
 * Separate from `App` because its hooks read what the providers there supply, and a component
 * cannot read a provider that it renders itself.
 */
function Root() {
  const { startup, retry } = useStartup()
  const insets = useSafeAreaInsets()
  const language = useLanguage()

  // The system bars are styled at the start and again at each return to the foreground. The
  // returned function ends that subscription.
  useEffect(() => {
    softKeyboard.forget()
    host.styleSystemBars()
    return appEvents.onForeground(() => host.styleSystemBars())
  }, [])
  useEffect(() => host.setLanguage(language), [language])
  useBadgeReset()
  // Hooks must run in every render, so these two are told whether the data is loaded instead of
  // being called only then.
  useGoneMembers(startup === 'loaded')
  useForegroundSync(startup === 'loaded')

  // The global spinner stands outside `CrashGuard`, so it stays mounted when an error replaces the
  // screens with a notice.
  return (
    <View style={[styles.root, DeviceUtil.isAndroid && { paddingBottom: insets.bottom }]}>
      {startup === 'failed' && <OpenFailed onRetry={retry} />}
      {startup === 'unusable' && <FileUnusable onRetry={retry} onStartOver={() => void startOver()} />}
      {startup === 'openElsewhere' && <OpenElsewhere />}
      {startup === 'loaded' && (
        <CrashGuard>
          <LockGate>
            <Screens />
            <PhoneFollower />
            <UnreadableNotice />
            <StartOverQuestion />
            <JumpConfirm />
            <MergeQuestion />
            <AccountEndNotice />
          </LockGate>
        </CrashGuard>
      )}
      {startup === 'waiting' && <LoadingSpinner visible />}
      {startup === 'loaded' && <GlobalLoading />}
    </View>
  )
}

/** Mounted again after an error. She may have finished the setup by then, so the first route is chosen anew. */
function Screens() {
  // The function itself is passed, not its result, so React calls it once for each mount and later
  // renders keep the route.
  const [index] = useState(getFirstRoute)
  // The splash goes once the navigator is ready. If rendering fails before that, `CrashGuard`
  // hides it instead.
  return (
    <AppNavigator index={index} pages={application.getPages()} Cover={LockCover} onReady={() => host.hideSplash()} />
  )
}

const styles = StyleSheet.create({
  root: { flex: 1, backgroundColor: getColor('White') },
})
