import { PhaseCommandCode } from '@/domain/cycle/phases'
import type { RecordModeResult } from '@/engine/members/MemberCommands'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { type TextKey, useTrans } from '@/texts/AppI18n'

/** Awaits a command on a member's mode or phases, tells her of a refusal or failure, and answers whether it worked. */
export function useModeCommand() {
  const { t } = useTrans()
  const showFailure = useFailureNotice()
  return (command: Promise<RecordModeResult>, readOnlyText: TextKey = 'home.notWritableMsg'): Promise<boolean> =>
    command.then(
      ({ ok, code, data }) => {
        const isReadOnly = code === PhaseCommandCode.NotWritable
        if (!ok) showFailure(data?.error, t(isReadOnly ? readOnlyText : 'home.operationFailed'))
        return ok
      },
      (error: unknown) => {
        showFailure(error, t('home.operationFailed'))
        return false
      },
    )
}
