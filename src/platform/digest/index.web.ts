import { md5 } from './md5'
import type { DigestText } from './types'

export const digestText: DigestText = async (text) => md5(text)
