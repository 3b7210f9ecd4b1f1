import { useNavigation } from '@react-navigation/native'
import { StyleSheet } from 'react-native'

import type { Navigation } from '@/framework/navigation/pages'
import { useRead } from '@/framework/store/hooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getCommIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

export const ICON_SIZE = 40

const CLOUDS = {
  idle: 'cloud-waiting',
  retrying: 'cloud-waiting',
  syncing: 'cloud-sync',
  success: 'cloud-normal',
  failed: 'cloud-error',
} as const

/** The cloud in Home's header. */
export function SyncStatusIcon() {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const picture = useRead(({ SettingService: settings }) =>
    settings.isSyncOn() ? CLOUDS[settings.getRunningState('syncProgress').status] : 'cloud-disconnect',
  )
  return (
    <Touchable label={t('sync.syncData')} style={styles.button} onPress={() => navigation.navigate('SyncIndex')}>
      <MyImage source={getCommIcon(picture)} style={styles.icon} />
    </Touchable>
  )
}

const styles = StyleSheet.create({
  button: { ...BaseStyles.flexRowCenter, width: ICON_SIZE, height: ICON_SIZE },
  icon: { width: 16, height: 16 },
})
