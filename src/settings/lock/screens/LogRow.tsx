import { StyleSheet, View } from 'react-native'

import type { LockAction, LockHistoryEntry } from '@/domain/account/lock'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { MenuItem } from '@/framework/ui/group-menu/MenuItem'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { getCommIcon } from '@/resources/pictures/IconRegistry'
import { type TextKey, useTrans } from '@/texts/AppI18n'

const LOOKS = {
  off: ['lock.actionOff', 'rect-end'],
  on: ['lock.actionOn', 'rect-start'],
  relogin: ['lock.actionRelogin', 'rect-login'],
  forget: ['lock.actionForget', 'rect-question'],
  lock: ['lock.actionLock', 'rect-error'],
  change: ['lock.actionChange', 'rect-config'],
  forceUnlock: ['lock.actionForceUnlock', 'rect-login'],
} as const satisfies Record<LockAction, [TextKey, string]>

/** The log can be long, so its card is put together from the rows on the screen. */
export function LogRow({ entry, isFirst, isLast }: { entry: LockHistoryEntry; isFirst: boolean; isLast: boolean }) {
  const { t } = useTrans()
  const [text, icon] = LOOKS[entry.key]
  const time = entry.time * 1000
  const infoComponent = (
    <View>
      <VeltoText style={styles.time}>{DateTimeUtil.getFormatDate(time)}</VeltoText>
      <VeltoText style={styles.time}>{DateTimeUtil.getFormatTime(time)}</VeltoText>
    </View>
  )
  return (
    <View style={[styles.slice, !isFirst && styles.openTop, !isLast && styles.openBottom]}>
      <MenuItem
        item={{ icon: getCommIcon(icon), title: t(text), titleLines: 3, flexSide: 'left', infoComponent }}
        isFirst={isFirst}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  slice: { ...BaseStyles.baseBoxWhite, paddingHorizontal: 20 },
  openTop: { borderTopWidth: 0, borderTopLeftRadius: 0, borderTopRightRadius: 0 },
  openBottom: { borderBottomWidth: 0, borderBottomLeftRadius: 0, borderBottomRightRadius: 0 },
  time: { ...getFont('Font-11N-Gray55'), textAlign: 'right' },
})
