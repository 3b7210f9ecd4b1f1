import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { useTrans } from '@/texts/AppI18n'

export function useOperationFailed(): (error: unknown) => void {
  const { t } = useTrans()
  const showFailure = useFailureNotice()
  return (error) => showFailure(error, t('home.operationFailed'))
}
