import { useState } from 'react'

import { getSystemAvatarByKey, type UserInfo } from '@/domain/account/profile'
import { useRead, useSetting } from '@/framework/store/hooks'
import { MyImage } from '@/framework/ui/image/MyImage'

/** The account's picture. If it cannot be loaded, the built-in one is shown until the profile changes. */
export function UserAvatar({ size }: { size: number }) {
  const avatar = useRead((app) => app.LoginService.getUserAvatar())
  const profile = useSetting('userInfo')
  const [failedUnder, setFailedUnder] = useState<UserInfo | null>()
  const circle = { width: size, height: size, borderRadius: size / 2 }

  if (typeof avatar !== 'string' || failedUnder === profile) {
    return <MyImage source={getSystemAvatarByKey('systemIcon') ?? undefined} style={circle} />
  }
  return (
    <MyImage
      source={{ uri: avatar, cache: 'force-cache' }}
      resizeMode="cover"
      onError={() => setFailedUnder(profile)}
      style={circle}
    />
  )
}
