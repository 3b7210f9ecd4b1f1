/*
 * Imitates three sign-in providers from one JSON record in a store, whose `outcome` decides how an
 * attempt ends. `ask` counts the attempt and makes its proof. Apple and Google reach it through
 * `consent`, which throws on a failure, while WeChat returns the failure as an answer with an
 * error code.
 */
import { jsonSlot } from '../key-value/jsonSlot'
import type { KeyValueStore } from '../key-value/types'
import { absentGoogle } from './absentKits'
import type { SignInKits } from './types'

export const SIGN_IN_STAND_IN_KEY = 'standIn.signIn'

export interface SignInStandInContent {
  /** Who she is to every provider, in place of the default account. */
  account?: string
  /**
   * With "absent" the availability checks answer false and Google's sign-in rejects.
   */
  outcome: 'succeed' | 'cancel' | 'fail' | 'absent'
  signIns: number
  /** Google takes the account of the last time without asking, until it is signed out. */
  googleAccount?: string
}

export const signInStandInContent = (store: KeyValueStore) =>
  jsonSlot<SignInStandInContent>(store, SIGN_IN_STAND_IN_KEY, { outcome: 'succeed', signIns: 0 })

const FAILURES = {
  cancel: { errCode: -2, errStr: 'sign-in cancelled' },
  fail: { errCode: -1, errStr: 'sign-in failed' },
}

/** The sign-in kits for the browser and for tests. They show nothing, and answer as their content says. */
export function createSignInStandIn(store: KeyValueStore, defaultAccount = 'ada'): SignInKits {
  const { read, write } = signInStandInContent(store)
  const isPresent = () => read().outcome !== 'absent'

  function ask() {
    const { account = defaultAccount, outcome, signIns } = read()
    write({ signIns: signIns + 1 })
    const failure = outcome === 'cancel' || outcome === 'fail' ? FAILURES[outcome] : undefined
    return { account, failure, proof: `stand-in-proof-${signIns + 1}` }
  }

  function consent() {
    const answer = ask()
    if (answer.failure) throw new Error(answer.failure.errStr)
    return answer
  }

  return {
    apple: {
      isAvailable: isPresent,
      async signIn() {
        const { account, proof } = consent()
        const person = { user: account, email: `${account}@example.com`, fullName: { givenName: account } }
        return { ...person, realUserStatus: 1, identityToken: proof, authorizationCode: proof, authorizedScopes: [] }
      },
    },
    wechat: {
      registerApp: async () => isPresent(),
      isWXAppInstalled: async () => isPresent(),
      async sendAuthRequest() {
        const { account, failure, proof } = ask()
        return failure ?? { errCode: 0, code: proof, openId: account, country: 'CN', lang: 'zh_CN' }
      },
    },
    google: {
      async signIn(options) {
        // Refused before `consent`, so an absent kit adds nothing to the count.
        if (!isPresent()) return absentGoogle.signIn(options)
        const { account: chosen, proof } = consent()
        // The remembered account wins over the chosen one. After a sign-in as "ada", changing
        // `account` to "mia" still gives "ada" here, until `signOut` clears it.
        const { googleAccount: account = chosen } = read()
        write({ googleAccount: account })
        return { idToken: proof, id: account, displayName: account }
      },
      signOut: async () => write({ googleAccount: undefined }),
    },
  }
}
