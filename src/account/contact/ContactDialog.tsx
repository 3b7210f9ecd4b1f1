import type { Ref } from 'react'
import { StyleSheet } from 'react-native'

import { Configure } from '@/framework/config'
import { KnownLang } from '@/framework/constants'
import { useLanguage } from '@/framework/i18n/I18nCore'
import { CuteAlert, type DialogHandle } from '@/framework/ui/dialogs/CuteAlert'
import { DialogBody } from '@/framework/ui/dialogs/DialogBody'
import { useDialog } from '@/framework/ui/dialogs/useDialog'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { DeviceUtil } from '@/framework/util/DeviceUtil'
import { Utils } from '@/framework/util/Utils'
import { URLUtil } from '@/links'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import { ContactRow } from './ContactRow'
import { useInstalledApps } from './useInstalledApps'

/** How to reach the makers. The ways depend on the channel, the phone and the language. */
export function ContactDialog({ ref }: { ref?: Ref<DialogHandle> }) {
  const { t } = useTrans()
  const language = useLanguage()
  const { frame, hide } = useDialog(ref, {}, (held) => held)
  const { weiboInstalled, xhsInstalled } = useInstalledApps()
  const hasNetworks = !Utils.isGoogleChannel()
  const hasEmail = !hasNetworks || DeviceUtil.isVIVO() || language !== KnownLang.zh

  const onEmail = () => {
    hide()
    void URLUtil.goEmail(Configure.FEEDBACK_EMAIL, t('common.appName'), '', () => frame.current?.show())
  }

  return (
    <CuteAlert ref={frame} title={t('comps.contactVelto')} buttons={[{ text: t('dlg.known'), default: true }]}>
      <DialogBody>
        {hasEmail ? (
          <ContactRow icon="gmail" title={t('comps.contactEmail')} name={Configure.FEEDBACK_EMAIL} action={onEmail} />
        ) : (
          <VeltoText style={styles.introduction}>
            {t(weiboInstalled && xhsInstalled ? 'comps.findUsBelow' : 'comps.pleaseFollow')}
          </VeltoText>
        )}
        {hasNetworks && (
          <>
            <ContactRow
              icon="weibo"
              title={t(weiboInstalled ? 'comps.veltoWeibo' : 'comps.weiboFollow')}
              name={Configure.WEIBO_USER_NAME}
              action={weiboInstalled ? () => URLUtil.goWeibo() : undefined}
            />
            <ContactRow
              icon="xiaohongshu"
              title={t(xhsInstalled ? 'comps.veltoXiaohongshu' : 'comps.xiaohongshuFollow')}
              name={t('comps.veltoCompany')}
              action={xhsInstalled ? () => URLUtil.goXHS() : undefined}
            />
          </>
        )}
      </DialogBody>
    </CuteAlert>
  )
}

const styles = StyleSheet.create({
  introduction: { ...getFont('Font-12N-Gray55'), marginBottom: 14 },
})
