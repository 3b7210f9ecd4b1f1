import { useEffect, useState } from 'react'

import { photos } from '@/platform/photos'
import type { PhotoSource } from '@/platform/photos/types'

export interface PickedPhoto {
  uri: string
  source: PhotoSource
}

/**
 * The photo in the popup. It is kept until the popup has slid away. Then, or when she picks another, its file is
 * deleted.
 */
export function usePickedPhoto() {
  const [photo, setPhoto] = useState<PickedPhoto>()
  const [isShown, setShown] = useState(false)

  useEffect(() => photo && (() => photos.discard(photo.uri)), [photo])

  return {
    photo,
    isShown,
    show: (picked: PickedPhoto) => {
      setPhoto(picked)
      setShown(true)
    },
    hide: () => setShown(false),
    forget: () => setPhoto(undefined),
  }
}
