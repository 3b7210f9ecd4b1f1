import { type ReactElement, useRef } from 'react'
import { StyleSheet, type TextProps } from 'react-native'

import { describeFailure } from '@/framework/i18n/describeFailure'
import { useModuleManager } from '@/framework/store/hooks'
import { useDoubleConfirmDlg, useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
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
export function useClearAllDataRow(): [dialogs: ReactElement, row: GroupMenuItem] {
  const { t } = useTrans()
  const app = useModuleManager()
  const taps = useRef(0)
  const [confirmDialog, confirm] = useDoubleConfirmDlg()
  const [infoDialog, inform] = useInfoDlg()

  async function clear() {
    try {
      const left = await app.spinUntilDone(clearAllData(app))
      // Her choice of language has gone with the rest.
      inform(translate('setting.clearSuccess'), <Cleared {...left} />)
    } catch (error) {
      log.error('Could not clear all data', error)
      inform(t('setting.operationFailed'), t('setting.operationFailedDesc', { error: describeFailure(error) }))
    }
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
      () => void clear(),
    )
  }

  const dialogs = (
    <>
      {confirmDialog}
      {infoDialog}
    </>
  )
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
  return [dialogs, row]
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
