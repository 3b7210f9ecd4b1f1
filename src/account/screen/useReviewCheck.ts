import { useEffect } from 'react'

import { ReviewStatus } from '@/domain/account/profile'
import { useService } from '@/framework/store/hooks'
import { log } from '@/framework/util/log'

/** Each time the profile comes into view, asks the server about a name or an avatar that is still under review. */
export function useReviewCheck(isInView = true): void {
  const login = useService('LoginService')
  useEffect(() => {
    const isReviewing = [login.getUserNameStatus(), login.getUserAvatarStatus()].includes(ReviewStatus.Reviewing)
    if (isInView && isReviewing) log.guard('asking for the review', () => login.updateUserInfoReviewStatus())
  }, [login, isInView])
}
