import { type Ref, useEffect, useImperativeHandle, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { useRead, useService } from '@/framework/store/hooks'
import { useConfirmDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { DeviceUtil } from '@/framework/util/DeviceUtil'
import { log } from '@/framework/util/log'
import { appEvents } from '@/platform/app-events'
import { systemSettings } from '@/platform/system-settings'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { t as translate, useTrans } from '@/texts/AppI18n'

import { Bullet } from '../parts/Bullet'
import { PermissionFlow } from './PermissionFlow'

export type PermissionCheckerHandle = Pick<PermissionFlow, 'startCheckPermission' | 'hasRequested'>

interface NotifyPermissionCheckerProps {
  ref?: Ref<PermissionCheckerHandle>
  /** True while its page is shown. Only then is she asked without having tapped anything. */
  active?: boolean
}

/** Lets the dialog close before the application goes to the background. */
const SETTINGS_DELAY_MS = 500

const logFailure = (error: unknown) => log.error('permission check error', error)

/** Asks for the permission at the right moment, and shows a banner for as long as reminders cannot be delivered. */
export function NotifyPermissionChecker({ ref, active = false }: NotifyPermissionCheckerProps) {
  const notify = useService('NotifyService')
  const hasPermit = useRead((app) => app.NotifyService.hasNotifyPermit())
  const showFailure = useFailureNotice()
  const [isChecked, setChecked] = useState(false)
  const [consentDialog, askConsent] = useConsentDialog()
  const [settingsDialog, offerSystemSettings] = useSettingsDialog()
  const [flow] = useState(
    () => new PermissionFlow(notify, { askConsent, offerSystemSettings, onChecked: () => setChecked(true) }),
  )
  useImperativeHandle(ref, () => flow)

  useEffect(() => {
    if (active && !flow.hasRequested()) flow.startCheckPermission().catch(logFailure)
  }, [flow, active])

  useEffect(() => {
    flow.onMounted().catch(logFailure)
    return appEvents.onForeground(() => void flow.onForeground().catch(logFailure))
  }, [flow])

  return (
    <>
      {isChecked && !hasPermit && <Banner onAuthorize={() => void flow.authorize().catch(showFailure)} />}
      {consentDialog}
      {settingsDialog}
    </>
  )
}

function Banner({ onAuthorize }: { onAuthorize: () => void }) {
  const { t } = useTrans()
  const subject = DeviceUtil.isIOS ? 'notification' : 'calendar'
  return (
    <View style={styles.banner}>
      <Bullet style={styles.line}>{t(`notify.${subject}Notice1`)}</Bullet>
      <Bullet style={styles.line}>{t(`notify.${subject}Notice2`)}</Bullet>
      <Touchable onPress={onAuthorize} style={styles.link}>
        <VeltoText style={styles.linkText}>{t('notify.calendarAuth')}</VeltoText>
      </Touchable>
    </View>
  )
}

function useConsentDialog() {
  const { t } = useTrans()
  const { screenHeight } = useLayout()
  // Every question that is still open when the dialog has closed was closed with the back key.
  const [openQuestions] = useState(() => new Set<(answer: undefined) => void>())
  const [dialog, show] = useConfirmDlg({
    cancelText: t('dlg.ignoreSetting'),
    confirmText: t('dlg.continueSetting'),
    contentHeight: Math.min(250, 0.66 * screenHeight),
    onHidden() {
      openQuestions.forEach((answer) => answer(undefined))
      openQuestions.clear()
    },
  })
  const ask = () =>
    new Promise<boolean | undefined>((answer) => {
      openQuestions.add(answer)
      show(
        translate('comps.calendarPermitTitle'),
        translate('comps.calendarPermitContent', { appName: translate('app.appName') }),
        () => answer(true),
        () => answer(false),
      )
    })
  return [dialog, ask] as const
}

function useSettingsDialog() {
  const { t } = useTrans()
  const [dialog, show] = useConfirmDlg({ confirmText: t('dlg.goPermit') })
  const offer = () =>
    show(
      translate('dlg.kindReminder'),
      DeviceUtil.isIOS
        ? translate('comps.needNotifyPermission')
        : translate('comps.notifyPermissionTip', { appName: translate('app.appName') }),
      () => setTimeout(() => void systemSettings.openAppPage().catch(logFailure), SETTINGS_DELAY_MS),
    )
  return [dialog, offer] as const
}

const styles = StyleSheet.create({
  banner: {
    gap: 4,
    paddingTop: 12,
    paddingHorizontal: LayoutConstants.boxMargin,
    backgroundColor: getColor('Notify-Permission-Bg'),
  },
  line: getFont('Font-12N-Black20'),
  link: { minHeight: 40, justifyContent: 'center' },
  linkText: getFont('Font-13B-Red50'),
})
