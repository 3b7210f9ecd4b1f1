import { type ReactElement, type ReactNode, useRef } from 'react'
import { StyleSheet, type TextProps } from 'react-native'

import { describeFailure } from '@/framework/i18n/describeFailure'
import { useModuleManager } from '@/framework/store/hooks'
import { useDoubleConfirmDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useNotice } from '@/framework/ui/dialogs/useNotice'
import type { GroupMenuItem } from '@/framework/ui/group-menu/MenuItem'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { log } from '@/framework/util/log'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { t as translate, Trans, useTrans } from '@/texts/AppI18n'

import { clearAllData } from './clearAllData'

const TAPS_TO_OPEN = 6

/** The row that deletes everything. No slip of the thumb gets through its six taps, the tick and the confirmation. */
export function useClearAllDataRow(): [question: ReactElement, row: GroupMenuItem] {
  const { t } = useTrans()
  const app = useModuleManager()
  const taps = useRef(0)
  const [confirmDialog, confirm] = useDoubleConfirmDlg()
  const notify = useNotice()
  // She may have left this screen and asked again from another. Both calls end at once, and she is told once.
  const tell = (title: string, message: ReactNode) => notify('clear-all-data', { title, message })

  async function clear() {
    const left = await clearAllData(app)
    // Her choice of language has gone with the rest.
    tell(translate('setting.clearSuccess'), <Cleared {...left} />)
  }

  async function onFailed(error: unknown) {
    log.error('Could not clear all data', error)
    if (await app.services.LoginService.hasEndedAllTheSame()) return
    tell(t('setting.operationFailed'), t('setting.operationFailedDesc', { error: describeFailure(error) }))
  }

  function onTap() {
    taps.current = (taps.current + 1) % TAPS_TO_OPEN
    if (taps.current > 0) return
    confirm(
      t('setting.clearAllDataDlgTitle'),
      <Trans i18nKey="setting.clearDataConfirmContent">
        <VeltoText />
        <VeltoText style={styles.warning} />
        <VeltoText />
        <VeltoText style={styles.warning} />
      </Trans>,
      <Trans i18nKey="setting.clearDataConfirmContent2">
        <VeltoText />
        <VeltoText style={styles.agreement} />
      </Trans>,
      () => void app.spinUntilDone(clear().catch(onFailed)),
    )
  }

  const row: GroupMenuItem = {
    key: 'clearAllData',
    icon: getBaseIcon('lineal-color', 'dustbin'),
    title: t('setting.clearAllData'),
    titleLines: 2,
    titleStyle: styles.title,
    subTitle: t('setting.clearAllDataTip'),
    subTitleLines: 3,
    flexSide: 'left',
    hideAction: true,
    action: onTap,
  }
  return [confirmDialog, row]
}

interface ClearedProps {
  calendarLeft: boolean
  accountLeft?: boolean
  style?: TextProps['style']
}

function Cleared({ calendarLeft, accountLeft, style }: ClearedProps) {
  const { t } = useTrans()
  const paragraphs = [
    t('setting.clearSuccessDesc'),
    ...(calendarLeft ? [t('notify.closeCalendarNeedPermission')] : []),
    ...(accountLeft ? [t('setting.clearAccountLeft')] : []),
  ]
  return <VeltoText style={style}>{paragraphs.join('\n\n')}</VeltoText>
}

const styles = StyleSheet.create({
  title: { color: getColor('Gray-50') },
  warning: { ...getFont('Font-14B-Red50'), lineHeight: 24, textAlign: 'left', textAlignVertical: 'auto' },
  agreement: { color: getColor('Red-50') },
})
