/*
 * Describes an account's public profile and builds the one a new account starts with. The profile
 * stores the key of a built-in avatar, not its picture; `getSystemAvatarByKey` turns the key back
 * into a picture.
 */
import { getCommIcon } from '@/resources/pictures/IconRegistry'
import type { Picture } from '@/resources/pictures/Picture'
import { t } from '@/texts/AppI18n'

export const Gender = { Female: 'female', Male: 'male', Unknown: 'unknown' } as const
export type Gender = (typeof Gender)[keyof typeof Gender]

export const AvatarType = { System: 'system', WeChat: 'wechat', Google: 'google' } as const
export type AvatarType = (typeof AvatarType)[keyof typeof AvatarType]

/** A name or an avatar is reviewed before others see it. */
export const ReviewStatus = { None: 'none', Reviewing: 'reviewing', Passed: 'passed', Rejected: 'rejected' } as const
export type ReviewStatus = (typeof ReviewStatus)[keyof typeof ReviewStatus]

export const ReviewContentType = { Nickname: 'nickname', AvatarUrl: 'avatarUrl' } as const
export type ReviewContentType = (typeof ReviewContentType)[keyof typeof ReviewContentType]

/** The public profile of an account. */
export interface UserInfo {
  name: string
  avatarType: AvatarType
  avatarUrl: string | null
  avatarKey: string
  gender: Gender
  nameStatus: ReviewStatus
  avatarStatus: ReviewStatus
  nameReviewId: number
  avatarReviewId: number
  version: number
}

const SystemAvatars = [{ key: 'systemIcon', icon: getCommIcon('logo-icon-with-round-bg') }] as const

/**
 * An unknown key gives null, not the default picture, so the caller decides what to show instead.
 */
export function getSystemAvatarByKey(key: string): Picture | null {
  return SystemAvatars.find((avatar) => avatar.key === key)?.icon ?? null
}

export const getSystemAvatar = (): Picture => SystemAvatars[0].icon

/**
 * A function, not a constant, so that the text follows the language at the time of the call.
 */
export const getDefaultUserName = (): string => t('types.default_user_name')

/**
 * Each call returns a fresh object, which may be changed freely. The name in it is plain text from
 * then on: a later change of language does not rename the profile.
 */
export function getDefaultUserInfo(): UserInfo {
  return {
    name: getDefaultUserName(),
    avatarType: AvatarType.System,
    avatarUrl: null,
    avatarKey: SystemAvatars[0].key,
    gender: Gender.Unknown,
    nameStatus: ReviewStatus.None,
    avatarStatus: ReviewStatus.None,
    nameReviewId: 0,
    avatarReviewId: 0,
    version: 1,
  }
}
