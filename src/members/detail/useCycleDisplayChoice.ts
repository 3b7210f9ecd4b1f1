import { useMemberSetting } from '@/engine/members/memberHooks'
import { useService } from '@/framework/store/hooks'
import type { ListSelectDialogHandle } from '@/framework/ui/dialogs/ListSelectDialog'
import { useTrans } from '@/texts/AppI18n'
import { useOperationFailed } from '@/texts/useOperationFailed'

import { getCycleDisplays } from './choices'

/** What the calendar marks between a member's periods: the option in effect, and the wheel that changes it. */
export function useCycleDisplayChoice(memberKey: string, showWheel: ListSelectDialogHandle['show']) {
  const { t } = useTrans()
  const members = useService('MemberService')
  const onFailure = useOperationFailed()
  const { offered, current } = getCycleDisplays(useMemberSetting(memberKey))
  const title = t('setting.setOvulationTypeTitle')

  const choose = () =>
    showWheel({
      title,
      data: offered.map((value) => ({ value, label: t(value.nameKey) })),
      value: current,
      onConfirm: (chosen) => {
        if (chosen !== current) members.updateMemberSettings(memberKey, chosen.setting).catch(onFailure)
      },
    })

  return { name: t(current.nameKey), choose }
}
