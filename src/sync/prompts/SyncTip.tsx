import { useIsFocused } from '@react-navigation/native'
import { type Ref, useEffect, useEffectEvent, useImperativeHandle, useState, useSyncExternalStore } from 'react'
import { StyleSheet, View } from 'react-native'

import { useRunning, useSetting } from '@/framework/store/hooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { useIsUncovered } from '@/framework/ui/overlay/Prompt'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { appEvents, onAppStateChange } from '@/platform/app-events'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { getCommIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { chooseTip, NO_TIPS_YET, rememberProgress } from './promptRules'
import { ICON_SIZE } from './SyncStatusIcon'

const DONE_TIP_MS = 5000
const MARGIN = 20
const TRIANGLE = { width: 22, height: 11 }

export interface SyncTipHandle {
  /** For every touch on the screen. */
  onDismiss(): void
}

interface SyncTipProps {
  ref: Ref<SyncTipHandle>
  /** Whether Home is the main tab in front. */
  isOnHome: boolean
  /** The cloud's place on the screen. */
  icon: { left: number; top: number }
}

/** The card under the cloud, during and after a first sync. */
export function SyncTip({ ref, isOnHome, icon }: SyncTipProps) {
  const { t } = useTrans()
  const progress = useRunning('syncProgress')
  const recovery = useRunning('syncRecovery')
  const isOn = useSetting('syncState').on === true
  const isSeen = useIsSeen() && isOnHome
  const [held, remember] = useState(NO_TIPS_YET)
  const memory = rememberProgress(held, progress, isOn)
  if (memory !== held) remember(memory)
  const tip = isOn && isSeen ? chooseTip(memory, progress, recovery) : undefined

  const onDismiss = () => {
    if (tip) remember({ ...memory, dismissed: { ...memory.dismissed, [tip.kind]: tip.sessionId } })
  }
  useImperativeHandle(ref, () => ({ onDismiss }))

  const doneSession = tip?.kind === 'done' ? tip.sessionId : 0
  const onTimeUp = useEffectEvent(onDismiss)
  useEffect(() => {
    if (!doneSession) return undefined
    const timer = setTimeout(() => onTimeUp(), DONE_TIP_MS)
    return () => clearTimeout(timer)
  }, [doneSession])

  if (!tip) return null
  return (
    <Touchable activeOpacity={1} style={[styles.place, { top: icon.top + 35 }]} onPress={onDismiss}>
      <View style={styles.card}>
        <VeltoText style={getFont('Font-14B-Black20')}>
          {t(doneSession ? 'sync.doneTitle' : 'sync.restoringTitle')}
        </VeltoText>
        {!doneSession && (
          <VeltoText style={styles.hint}>{t('sync.keepForeground', { appName: t('app.appName') })}</VeltoText>
        )}
      </View>
      <MyImage
        source={getCommIcon('icon-sync-tip-triangle')}
        style={[styles.triangle, { left: icon.left + (ICON_SIZE - TRIANGLE.width) / 2 - MARGIN }]}
      />
    </Touchable>
  )
}

/** Whether she can see the main tabs: only that time counts for a tip. */
function useIsSeen(): boolean {
  const isFocused = useIsFocused()
  const isUncovered = useIsUncovered()
  const isActive = useSyncExternalStore(onAppStateChange, () => appEvents.isInForeground())
  return isFocused && isUncovered && isActive
}

const styles = StyleSheet.create({
  place: { position: 'absolute', left: MARGIN, right: MARGIN, paddingTop: TRIANGLE.height - 1 },
  card: {
    ...BaseStyles.baseBoxWhite,
    ...BaseStyles.floatingBox,
    justifyContent: 'center',
    gap: 6,
    minHeight: 99 - TRIANGLE.height,
    padding: 18,
  },
  hint: { ...getFont('Font-12N-Gray55'), lineHeight: 18 },
  triangle: { ...TRIANGLE, position: 'absolute', top: 0 },
})
