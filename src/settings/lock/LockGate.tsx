import { type ReactNode, useLayoutEffect, useSyncExternalStore } from 'react'
import { StyleSheet, View } from 'react-native'

import { navigationRef } from '@/framework/navigation/navigationRef'
import { useRunning, useService } from '@/framework/store/hooks'
import { OverlayHost } from '@/framework/ui/overlay/OverlayHost'
import { getColor } from '@/resources/colors'

import { LockScreen } from './screens/LockScreen'

const RELOGIN = 'PasswordRelogin'

const followRoute = (listener: () => void) => navigationRef.addListener('state', listener)
const isReloginOnTop = () => navigationRef.isReady() && navigationRef.getCurrentRoute()?.name === RELOGIN

/**
 * Hosts the overlays, and the lock screen in their place while it is up. It stands around the navigator, so no screen
 * that comes, goes or is built anew can lift the lock; only the re-login screen is let in front of it.
 */
export function LockGate({ children }: { children: ReactNode }) {
  const lock = useService('LockService')
  const { locked, pending } = useRunning('lockState')
  const isRelogin = useSyncExternalStore(followRoute, isReloginOnTop)

  useLayoutEffect(() => {
    if (locked && pending !== isRelogin) lock.showLock(isRelogin)
  }, [lock, locked, pending, isRelogin])

  return (
    <OverlayHost only={isRelogin ? 'signIn' : locked ? 'lock' : undefined}>
      {children}
      {locked && <LockScreen visible={!isRelogin} />}
    </OverlayHost>
  )
}

/** Lies on every screen, which would otherwise show beside the re-login screen while that slides in or out. */
export function LockCover({ route }: { route: string }) {
  const { locked } = useRunning('lockState')
  return locked && route !== RELOGIN ? <View style={styles.cover} /> : null
}

const styles = StyleSheet.create({
  cover: { position: 'absolute', inset: 0, zIndex: 1000, backgroundColor: getColor('Gray-05') },
})
