import { useEffect, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { navigationRef } from '@/framework/navigation/navigationRef'
import { useRead, useService } from '@/framework/store/hooks'
import { InformationDialog, type InformationDialogHandle } from '@/framework/ui/dialogs/InformationDialog'
import { HeaderBar } from '@/framework/ui/header/HeaderBar'
import { Overlay } from '@/framework/ui/overlay/Overlay'
import { OverlayOwnerContext } from '@/framework/ui/overlay/OverlayLayers'
import { log } from '@/framework/util/log'
import { getColor } from '@/resources/colors'
import { useTrans } from '@/texts/AppI18n'

import { PasswordBoard } from '../board/PasswordBoard'
import { MaxErrorCount } from '../lockRules'

const FORGET_PAUSE_MS = 1000

const openRelogin = (title: string, msg: string) => navigationRef.navigate('PasswordRelogin', { title, msg })

/** Asks for her pattern. It is mounted for as long as the lock is up, also behind the re-login screen. */
export function LockScreen({ visible }: { visible: boolean }) {
  const { t } = useTrans()
  const lock = useService('LockService')
  const remain = useRead((app) => app.LockService.getRemainCount())
  const [hasMissed, setMissed] = useState(false)
  const forgotAt = useRef(-Infinity)

  const onEnd = (pattern: string) =>
    void lock.checkPasssword(pattern).then(
      ({ pass }) => setMissed(!pass),
      (error: unknown) => log.error('could not check a drawing', error),
    )

  function onForget() {
    if (Math.abs(Date.now() - forgotAt.current) < FORGET_PAUSE_MS) return
    forgotAt.current = Date.now()
    lock.forgetPassword().catch((error: unknown) => log.error('could not note the forgotten pattern', error))
    openRelogin(t('lock.forgotPassword'), t('lock.forgotPasswordDesc'))
  }

  const complaint =
    remain === 0
      ? t('lock.allGesturePasswordError')
      : hasMissed && remain < MaxErrorCount && t('lock.passwordErrorWithCount', { count: remain })

  if (!visible) return null
  return (
    <OverlayOwnerContext value={{ circle: 'lock' }}>
      <Overlay>
        <View role="dialog" aria-modal aria-label={t('lock.gestureToUnlock')} style={styles.screen}>
          <HeaderBar title={t('lock.gestureToUnlock')} />
          <PasswordBoard
            status={complaint ? 'wrong' : 'normal'}
            msg={complaint || t('lock.pleaseUseGestureUnlock')}
            onEnd={onEnd}
            onForget={onForget}
          />
        </View>
        {remain === 0 && <ReloginPrompt />}
      </Overlay>
    </OverlayOwnerContext>
  )
}

/** Open for as long as it is mounted. */
function ReloginPrompt() {
  const { t } = useTrans()
  const dialog = useRef<InformationDialogHandle>(null)

  useEffect(() => {
    const onLogin = () => openRelogin(t('lock.relogin'), t('lock.reloginDesc'))
    dialog.current?.show(t('dlg.kindReminder'), t('lock.errorToLocked'), onLogin)
  }, [t])

  return <InformationDialog ref={dialog} btnText={t('stat.loginUnlock')} keepShowing />
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: getColor('White') },
})
