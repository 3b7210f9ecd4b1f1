import { keyValueStore } from '../key-value'
import { createSignInStandIn } from './standIn'
import type { SignInKits } from './types'

// The page's address chooses who signs in: ?account=mia
const chosen = new URLSearchParams(globalThis.location?.search).get('account')

export const signInKits: SignInKits = createSignInStandIn(keyValueStore, chosen ?? undefined)
