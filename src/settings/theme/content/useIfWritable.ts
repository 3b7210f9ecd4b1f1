import { useIsMemberWritable, useMember } from '@/engine/members/memberHooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { useTrans } from '@/texts/AppI18n'

export const READ_ONLY_TEXT = 'setting.readOnlyCannotChangeMember'

/** Runs an edit of a member, or tells her that she may only read this one. */
export function useIfWritable(memberKey: string): (edit: () => void) => void {
  const { t } = useTrans()
  const isWritable = useIsMemberWritable(memberKey)
  const isThere = !!useMember(memberKey)
  const showNotice = useFailureNotice()
  return (edit) => (isWritable ? edit() : showNotice(undefined, t(isThere ? READ_ONLY_TEXT : 'login.processing')))
}
