import { useIsMemberWritable } from '@/engine/members/memberHooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { useTrans } from '@/texts/AppI18n'

export const READ_ONLY_TEXT = 'setting.readOnlyCannotChangeMember'

/** The two ways in which a change of a member is turned down, each with its notice. */
export function useMemberEditing(memberKey: string) {
  const { t } = useTrans()
  const isWritable = useIsMemberWritable(memberKey)
  const showNotice = useFailureNotice()
  return {
    showFailure: (error: unknown) => showNotice(error, t('home.operationFailed')),
    ifWritable: (edit: () => void) => (isWritable ? edit() : showNotice(undefined, t(READ_ONLY_TEXT))),
  }
}
