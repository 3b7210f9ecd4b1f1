/** The outside services at which she can prove who she is. */
export interface SignInKits {
  apple: AppleKit
  wechat: WechatKit
  google: GoogleKit
}

export interface AppleKit {
  isAvailable(): boolean
  /** Asks for her e-mail and full name, which Apple tells at the first sign-in only. Fails when she cancels. */
  signIn(): Promise<AppleCredential>
}

export interface AppleCredential {
  user: string
  email: string | null
  fullName: object | null
  realUserStatus: number
  identityToken: string | null
  authorizationCode: string | null
  authorizedScopes: readonly number[]
}

export interface WechatKit {
  registerApp(appId: string, universalLink: string): Promise<unknown>
  isWXAppInstalled(): Promise<boolean>
  sendAuthRequest(scope: string, state: string): Promise<WechatAuthAnswer>
}

export interface WechatAuthAnswer {
  /** 0 on success. */
  errCode: number
  errStr?: string
  code?: string
  openId?: string
  country?: string
  lang?: string
}

export interface GoogleKit {
  signIn(options: { silent: boolean; nonce: string }): Promise<GoogleAccount>
  signOut(): Promise<unknown>
}

export interface GoogleAccount {
  idToken: string
  id?: string
  displayName?: string
  profileUri?: string
}
