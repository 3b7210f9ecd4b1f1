/*
 * Settles the settings that builds and the server share. The signing key comes from the
 * environment or `.env`, or else is generated once and kept in `.cache`.
 */
import { randomBytes } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'

import { inProject } from './project.ts'

const ENV_FILE = inProject('.env')
const OWN_KEY_FILE = inProject('.cache/request-sign-key')

/** Completes the environment from `.env`; what is already set wins. Answers the request-signing key. */
export function loadSettings(): { signKey: string } {
  if (existsSync(ENV_FILE)) process.loadEnvFile(ENV_FILE)
  // Written back to the environment, so that commands started later inherit the same key.
  const signKey = (process.env.EXPO_PUBLIC_REQUEST_SIGN_KEY ||= ownSignKey())
  if (!/^[0-9a-f]{32}$/.test(signKey)) {
    throw new Error('EXPO_PUBLIC_REQUEST_SIGN_KEY must be 32 lowercase hexadecimal characters.')
  }
  return { signKey }
}

function ownSignKey(): string {
  if (!existsSync(OWN_KEY_FILE)) {
    mkdirSync(dirname(OWN_KEY_FILE), { recursive: true })
    // 16 random bytes make the 32 hexadecimal characters that `loadSettings` demands.
    writeFileSync(OWN_KEY_FILE, randomBytes(16).toString('hex'), { mode: 0o600 })
  }
  return readFileSync(OWN_KEY_FILE, 'utf8')
}
