import { type ReactNode, useLayoutEffect, useSyncExternalStore } from 'react'
import { StyleSheet, View } from 'react-native'

import { followRoute, navigationRef } from '@/framework/navigation/navigationRef'
import { useRunning, useService } from '@/framework/store/hooks'
import { OverlayHost } from '@/framework/ui/overlay/OverlayHost'
import { concealed } from '@/platform/visibility'
import { getColor } from '@/resources/colors'

import { LockScreen } from './screens/LockScreen'
import { useHiddenPicture } from './useHiddenPicture'

const RELOGIN = 'PasswordRelogin'

const isReloginOnTop = () => navigationRef.isReady() && navigationRef.getCurrentRoute()?.name === RELOGIN

/**
 * Hosts the overlays, or only the lock screen while the lock is up. It stands around the navigator, so no change of
 * screens can lift the lock. Only the re-login screen may lie in front of it.
 */
export function LockGate({ children }: { children: ReactNode }) {
  const lock = useService('LockService')
  const { locked, pending } = useRunning('lockState')
  const isRelogin = useSyncExternalStore(followRoute, isReloginOnTop)
  const isHidden = useHiddenPicture()

  useLayoutEffect(() => {
    if (locked && pending !== isRelogin) lock.showLock(isRelogin)
  }, [lock, locked, pending, isRelogin])

  return (
    <View style={[styles.window, isHidden && concealed]}>
      <OverlayHost only={isRelogin ? 'signIn' : locked ? 'lock' : undefined}>
        {children}
        {locked && <LockScreen visible={!isRelogin} />}
      </OverlayHost>
    </View>
  )
}

/** Covers every screen while the lock is up. Otherwise the screen below would show while the re-login screen slides. */
export function LockCover({ route }: { route: string }) {
  const { locked } = useRunning('lockState')
  return locked && route !== RELOGIN ? <View style={styles.cover} /> : null
}

const styles = StyleSheet.create({
  window: { flex: 1 },
  cover: { position: 'absolute', inset: 0, zIndex: 1000, backgroundColor: getColor('Gray-05') },
})
