import { log } from '@/framework/util/log'
import { withDeadline } from '@/framework/util/withDeadline'
import type { Files } from '@/platform/files/types'

export const AVATAR_PATH_PREFIX = '/avatar_url2_'
const MAX_NAME_LENGTH = 64
/** A sign-in may wait for the copy, and all other operations wait for that sign-in. */
const TIMEOUT_MS = 30_000

/**
 * Answers the path of the copy, or null. The address comes from outside, so it must not choose a local file to read or
 * write.
 */
export async function downloadAvatar(files: Files, address: string): Promise<string | null> {
  if (!/^https?:\/\//i.test(address)) return null
  const name = address.slice(address.lastIndexOf('/') + 1).replace(/[^\w.-]/g, '')
  const path = `${AVATAR_PATH_PREFIX}${Date.now()}_${name.slice(-MAX_NAME_LENGTH)}`
  const download = new AbortController()
  try {
    const { status, bytesWritten } = await withDeadline(files.download(address, path, download.signal), TIMEOUT_MS)
    if (status === 200 && bytesWritten > 0) return path
    log.error('the avatar was not delivered', status)
  } catch {
    // The failure's text is not logged: it may quote the address.
    log.error('could not download the avatar')
    download.abort()
  }
  await removeAvatars(files, path)
  return null
}

/** Removes the copy at that path, or all copies. It never fails. */
export async function removeAvatars(files: Files, path = AVATAR_PATH_PREFIX): Promise<void> {
  await files.removeAll(path).catch(() => log.error('could not remove an avatar'))
}
