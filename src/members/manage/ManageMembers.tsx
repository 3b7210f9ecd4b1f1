import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { ScreenProps } from '@/framework/navigation/pages'
import { MyImage } from '@/framework/ui/image/MyImage'
import { BaseStyles } from '@/resources/BaseStyles'
import { getIcon } from '@/resources/pictures/FrameworkIcons'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { useJoin } from '../join/useJoin'
import { ListBar, type ListMode } from '../list/ListBar'
import { useDeleteMember } from '../useDeleteMember'
import { MemberRows, Row } from './MemberRows'

/** A plain list in which she adds, joins, opens and deletes members. */
export function ManageMembers({ navigation }: ScreenProps<'ManageMembers'>) {
  const { t } = useTrans()
  const [mode, setMode] = useState<ListMode>('normal')
  const [deleteDialogs, onDelete] = useDeleteMember({
    question: 'member.confirmDeleteMember',
    failureTitle: 'member.saveFailed',
    failure: 'member.saveFailedDetail',
  })
  const [joinParts, join] = useJoin(t('member.needLoginToJoinInvite'))

  const arrow = <MyImage source={getIcon('button-triangle-arrow-right')} style={styles.arrow} />
  const deleteMark = <MyImage source={getBaseIcon('fill', 'delete-red-circular-white-border')} style={styles.mark} />
  const joinRow = (
    <Row
      head={<MyImage source={getBaseIcon('lineal-color', 'cloud')} style={styles.cloud} />}
      title={t('member.inputInviteCodeTitle')}
      subTitle={t('member.inputInviteCodeDesc')}
      mark={arrow}
      onPress={join}
    />
  )

  return (
    <View style={BaseStyles.basePage}>
      <MemberRows
        describe={(record, name) =>
          mode === 'delete'
            ? { mark: deleteMark, label: `${t('a11y.delete')} ${name}`, onPress: () => onDelete(record) }
            : { mark: arrow, onPress: () => navigation.navigate('MemberInfo', { record }) }
        }
        footer={joinRow}
      />
      <ListBar mode={mode} onModeChange={setMode} onAdd={() => navigation.navigate('AddMember')} />
      {deleteDialogs}
      {joinParts}
    </View>
  )
}

const styles = StyleSheet.create({
  arrow: { width: 7, height: 14 },
  mark: { width: 22, height: 22 },
  cloud: { width: 28, height: 28, marginHorizontal: 6 },
})
