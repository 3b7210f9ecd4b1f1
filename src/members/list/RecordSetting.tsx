import { useIsFocused, useNavigation } from '@react-navigation/native'
import { useEffect, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { MemberRecord } from '@/domain/records'
import { useCurrentMemberKey, useMembers } from '@/engine/members/memberHooks'
import type { Navigation } from '@/framework/navigation/pages'
import { useService } from '@/framework/store/hooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { EmptyRow } from '@/framework/ui/empty/EmptyRow'
import { ToolTips, type ToolTipsHandle } from '@/framework/ui/popup/ToolTips'
import { DraggableSortList, type DraggableSortListHandle } from '@/framework/ui/sortable/DraggableSortList'
import { BaseStyles } from '@/resources/BaseStyles'
import { useTrans } from '@/texts/AppI18n'

import { useInvite } from '../invite/useInvite'
import { useJoin } from '../join/useJoin'
import { useDeleteMember } from '../useDeleteMember'
import { AddMenu } from './AddMenu'
import { LIST_BAR_HEIGHT, ListBar, type ListMode } from './ListBar'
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
  const list = useRevealOfNewRows(members.length)
  const [mode, setMode] = useState<ListMode>('normal')
  const addMenu = useRef<ToolTipsHandle>(null)
  const [deleteDialogs, onDelete] = useDeleteMember({
    question: 'setting.confirmDeleteMember',
    failureTitle: 'setting.saveFailed',
    failure: 'setting.saveFailedDesc',
  })
  const [inviteParts, invite] = useInvite(t('setting.loginToInvite'))
  const [joinParts, join] = useJoin(t('setting.loginToAcceptInvite'))
  const showFailure = useFailureNotice()

  function showAddMenu() {
    const closing = (action: () => void) => () => {
      addMenu.current?.hide()
      action()
    }
    const menu = <AddMenu onAdd={closing(() => navigation.navigate('AddMember'))} onJoin={closing(join)} />
    addMenu.current?.show({ left: 12, bottom: LIST_BAR_HEIGHT + 8 }, menu)
  }

  function onItemsSorted(sorted: MemberRecord[], from: number, to: number) {
    const moved = sorted[to]
    if (!moved || from === to) return undefined
    const [before, after] = [sorted[to - 1], sorted[to + 1]].map((member) => member && service.getSortKey(member))
    return service.saveSortKey(moved.recordKey, getSortKeyBetween(before, after)).catch(showFailure)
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
            onChoose={() => void service.makeCurrent(member.recordKey).catch(showFailure)}
            onInvite={() => invite(member)}
          />
        )}
        renderEmpty={() => <EmptyRow msg={t('setting.noData')} />}
        onItemsSorted={onItemsSorted}
        onScrollEnableChange={onScrollEnableChange}
        contentContainerStyle={styles.content}
        activeBoxStyle={styles.lifted}
      />
      <ListBar canSort mode={mode} onModeChange={setMode} onAdd={showAddMenu} />
      <ToolTips ref={addMenu} label={t('setting.add')} />
      {deleteDialogs}
      {inviteParts}
      {joinParts}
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
