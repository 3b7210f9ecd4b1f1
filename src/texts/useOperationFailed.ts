import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'

import { useTrans } from './AppI18n'

/** The failure notice of a command that is more than a plain save. */
export function useOperationFailed(): (error: unknown) => void {
  const { t } = useTrans()
  const showFailure = useFailureNotice()
  return (error) => showFailure(error, t('home.operationFailed'))
}
