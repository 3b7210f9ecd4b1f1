/** Her public profile: what a provider puts into it, what the review changes, and what may be shown. */
import { AvatarType, getDefaultUserName, ReviewStatus, type UserInfo } from '@/domain/account/profile'
import type { Review } from '@/framework/server/wire'
import { isNumber, isText, oneOf } from '@/framework/util/shapes'

import type { ProviderProfile } from './providers/CommonLogin'

/** The fields of the two contents that the server reviews. */
export const ReviewedFields = {
  nickname: { content: 'name', status: 'nameStatus', contentId: 'nameReviewId' },
  avatarUrl: { content: 'avatarUrl', status: 'avatarStatus', contentId: 'avatarReviewId' },
} as const
export type ReviewedFields = (typeof ReviewedFields)[keyof typeof ReviewedFields]

const textOf = (value: unknown) => (isText(value) && value ? value : null)

export function isShown(status: ReviewStatus): boolean {
  return status !== ReviewStatus.Reviewing && status !== ReviewStatus.Rejected
}

export function withWechatProfile(profile: UserInfo, { nickname, headimgurl }: ProviderProfile): UserInfo {
  const statusOf = (content: unknown) => (textOf(content) ? ReviewStatus.Reviewing : ReviewStatus.None)
  return {
    ...withFace(profile, nickname, headimgurl, AvatarType.WeChat),
    nameStatus: statusOf(nickname),
    avatarStatus: statusOf(headimgurl),
  }
}

/** Google's name and picture are not reviewed. */
export function withGoogleProfile(profile: UserInfo, { displayName, profileUri }: ProviderProfile): UserInfo {
  return withFace(profile, displayName, profileUri, AvatarType.Google)
}

/** For a profile from before the review: WeChat fills only what is missing. */
export function withGapsFilled(profile: UserInfo, { nickname, headimgurl }: ProviderProfile): UserInfo {
  const filled = { ...profile }
  if (!profile.name || profile.name === getDefaultUserName()) {
    filled.name = textOf(nickname) ?? getDefaultUserName()
    filled.nameStatus = ReviewStatus.None
  }
  if (!profile.avatarUrl && textOf(headimgurl)) {
    filled.avatarUrl = textOf(headimgurl)
    filled.avatarType = AvatarType.WeChat
    filled.avatarStatus = ReviewStatus.None
  }
  return filled
}

/** A field stays as it is when the answer leaves it out or gives it no valid value. */
export function withReview(
  profile: UserInfo,
  fields: ReviewedFields,
  { content, status, contentId }: Review,
): UserInfo {
  return {
    ...profile,
    ...(textOf(content) && { [fields.content]: content }),
    ...(oneOf(ReviewStatus)(status) && { [fields.status]: status }),
    ...(isNumber(contentId) && contentId !== 0 && { [fields.contentId]: contentId }),
  }
}

function withFace(profile: UserInfo, name: unknown, picture: unknown, avatarType: AvatarType): UserInfo {
  return {
    ...profile,
    name: textOf(name) ?? getDefaultUserName(),
    nameStatus: ReviewStatus.None,
    nameReviewId: 0,
    avatarType: textOf(picture) ? avatarType : AvatarType.System,
    avatarUrl: textOf(picture),
    avatarStatus: ReviewStatus.None,
    avatarReviewId: 0,
  }
}
