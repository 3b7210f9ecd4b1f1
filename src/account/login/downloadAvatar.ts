import { log } from '@/framework/util/log'
import type { Files } from '@/platform/files/types'

export const AVATAR_PATH_PREFIX = '/avatar_url2_'
const MAX_NAME_LENGTH = 64

/** Answers the path of the copy, or null. The address comes from outside: it chooses no local file, to read or write. */
export async function downloadAvatar(files: Files, address: string): Promise<string | null> {
  if (!/^https?:\/\//i.test(address)) return null
  const name = address.slice(address.lastIndexOf('/') + 1).replace(/[^\w.-]/g, '')
  const path = `${AVATAR_PATH_PREFIX}${Date.now()}_${name.slice(-MAX_NAME_LENGTH)}`
  try {
    const { status, bytesWritten } = await files.download(address, path)
    if (status === 200 && bytesWritten > 0) return path
    log.error('the avatar was not delivered', status)
  } catch {
    // Without the failure's text, which may quote the address.
    log.error('could not download the avatar')
  }
  return null
}
