import { useNavigation } from '@react-navigation/native'

import type { Navigation } from '@/framework/navigation/pages'
import { useSetting } from '@/framework/store/hooks'
import { GroupMenu } from '@/framework/ui/group-menu/GroupMenu'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { pageStyles } from '../../pageStyles'

/** The way to the sync screen. */
export function MyData() {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const { on } = useSetting('syncState')
  const sync = {
    icon: getBaseIcon('lineal-color', 'cloud'),
    title: t('sync.syncData'),
    info: t(on ? 'setting.syncOpened' : 'setting.syncClosed'),
    action: () => navigation.navigate('SyncIndex'),
  }
  return (
    <>
      <VeltoText role="heading" style={pageStyles.heading}>
        {t('login.myData')}
      </VeltoText>
      <GroupMenu items={[sync]} style={pageStyles.card} />
    </>
  )
}
