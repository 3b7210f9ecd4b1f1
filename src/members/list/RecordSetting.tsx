import { useIsFocused, useNavigation } from '@react-navigation/native'
import { useEffect, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { MemberRecord } from '@/domain/records'
import { useCurrentMemberKey, useMembers } from '@/engine/members/memberHooks'
import type { Navigation } from '@/framework/navigation/pages'
import { useService } from '@/framework/store/hooks'
import { useSaveSetting } from '@/framework/store/useSaveSetting'
import { useConfirmDlg, useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { EmptyRow } from '@/framework/ui/empty/EmptyRow'
import { DraggableSortList, type DraggableSortListHandle } from '@/framework/ui/sortable/DraggableSortList'
import { Utils } from '@/framework/util/Utils'
import { BaseStyles } from '@/resources/BaseStyles'
import { useTrans } from '@/texts/AppI18n'

import { ListBar, type ListMode } from './ListBar'
import { MemberCard } from './MemberCard'
import { getSortKeyBetween } from './sortKey'

/** The new card is laid out by then. */
const REVEAL_DELAY_MS = 200

/** The member list of the settings screen. `onScrollEnableChange` holds the pager still while a card is dragged. */
export function RecordSetting({ onScrollEnableChange }: { onScrollEnableChange: (enabled: boolean) => void }) {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const service = useService('MemberService')
  const members = useMembers()
  const currentKey = useCurrentMemberKey()
  const makeCurrent = useSaveSetting('curMemberKey')
  const list = useRevealOfNewRows(members.length)
  const [mode, setMode] = useState<ListMode>('normal')
  const [confirmDialog, confirm] = useConfirmDlg()
  const [infoDialog, inform] = useInfoDlg()
  const showFailure = useFailureNotice()

  function onDelete(member: MemberRecord) {
    if (members.length <= 1) return inform(t('dlg.kindReminder'), t('member.cannotDeleteLastMember'))
    const question = t('setting.confirmDeleteMember', { name: service.getMemberName(member) })
    const onFailure = (error: unknown) =>
      inform(t('setting.saveFailed'), t('setting.saveFailedDesc', { error: Utils.getErrorMsg(error) }))
    confirm(t('setting.deleteConfirm'), question, () => void service.deleteMember(member).catch(onFailure))
  }

  function onItemsSorted(sorted: MemberRecord[], from: number, to: number) {
    const moved = sorted[to]
    if (!moved || from === to) return undefined
    const sort = getSortKeyBetween(sorted[to - 1]?.sort, sorted[to + 1]?.sort)
    return service.updateMember(moved.recordKey, (stored) => ({ ...stored, sort })).catch(showFailure)
  }

  return (
    <View style={BaseStyles.basePage}>
      <DraggableSortList
        ref={list}
        items={members}
        keyExtractor={(member) => member.recordKey}
        renderItem={(member, _index, isLifted) => (
          <MemberCard
            member={member}
            mode={mode}
            isLifted={isLifted}
            isCurrent={member.recordKey === currentKey}
            onPress={() => (mode === 'delete' ? onDelete(member) : navigation.navigate('MemberSetting', { member }))}
            onChoose={() => makeCurrent(member.recordKey)}
          />
        )}
        renderEmpty={() => <EmptyRow msg={t('setting.noData')} />}
        onItemsSorted={onItemsSorted}
        onScrollEnableChange={onScrollEnableChange}
        contentContainerStyle={styles.content}
        activeBoxStyle={styles.lifted}
      />
      <ListBar mode={mode} onModeChange={setMode} onAdd={() => navigation.navigate('AddMember')} />
      {confirmDialog}
      {infoDialog}
    </View>
  )
}

/** A member who has just been added stands last, perhaps out of sight. */
function useRevealOfNewRows(count: number) {
  const list = useRef<DraggableSortListHandle>(null)
  const lastCount = useRef(count)
  // A covered list cannot scroll, and the member is added while the wizard still covers it.
  const isFocused = useIsFocused()
  useEffect(() => {
    if (!isFocused) return undefined
    const hasGrown = count > lastCount.current
    lastCount.current = count
    if (!hasGrown) return undefined
    const timer = setTimeout(() => list.current?.scrollToEnd(), REVEAL_DELAY_MS)
    return () => clearTimeout(timer)
  }, [count, isFocused])
  return list
}

const styles = StyleSheet.create({
  content: { paddingTop: 12, paddingBottom: 24 },
  // The card brings its own margins and shape.
  lifted: { backgroundColor: 'transparent', borderWidth: 0, boxShadow: [] },
})
