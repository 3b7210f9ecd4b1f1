/*
 * Keeps the sign-ins that lead to an account, and issues or ends sessions through `Accounts`.
 * `updateLoginInfo` takes one of three paths: without a token it signs in, and with one it binds
 * or unbinds by `isLogin`. Signing in and binding both look the sign-in up with `find` and write
 * it with `admit`, which is also where a password is checked. The endpoints run in a transaction,
 * so a refusal halfway leaves no new account behind. The answers about a session are built by
 * `describe` from the rows as they then stand.
 */
import type { Endpoints } from '../api.ts'
import { type JsonObject, type Params, parseObject, readChoice } from '../params.ts'
import { refuse } from '../Refusal.ts'
import { Area, type Ground } from './Area.ts'
import {
  type Credentials,
  hashPassword,
  isPassword,
  LOGIN_TYPES,
  type LoginType,
  MAX_LOGIN_INFO_LENGTH,
  readCredentials,
} from './credentials.ts'
import { Guesses } from './Guesses.ts'

/**
 * The primary key gives a sign-in to one account, and the unique pair gives an account one sign-in
 * of a kind. Since `admit` writes with `insert or replace`, a clash with the pair would silently
 * delete the other row, so `bind` has to refuse it beforehand.
 */
const TABLES = `
  create table if not exists sign_ins (
    loginType text not null,
    subject text not null,
    userId integer not null references accounts on delete cascade,
    userInfo text not null,
    passwordHash text,
    loginTime integer not null,
    primary key (loginType, subject),
    unique (userId, loginType)
  )`

/** "This sign-in belongs to an account already." The application knows the refusal by these words. */
const BOUND_ELSEWHERE = '此登录方式已经存在关联账号'

interface SignIn {
  loginType: LoginType
  subject: string
  userId: number
  userInfo: string
  passwordHash: string | null
  loginTime: number
}

type OnNewcomer = (userId: number, subject: string) => void

export interface Session {
  userId: number
  accessToken: string
}

/** The ways into an account: signing in, binding and unbinding, and the end or renewal of the account. */
export class SignIns extends Area {
  /** What the chat platform would tell a real server about an `openId`. A test may set it. */
  readonly chatProfiles = new Map<string, { nickname?: string; headimgurl?: string }>()

  private readonly onNewcomer: OnNewcomer
  private readonly guesses: Guesses

  constructor(ground: Ground, onNewcomer: OnNewcomer) {
    super(ground, TABLES)
    this.onNewcomer = onNewcomer
    this.guesses = new Guesses(ground)
  }

  readonly endpoints: Endpoints = {
    updateLoginInfo: { signed: true, answer: (params) => this.describe(this.updateLoginInfo(params)) },
    renewAccount: { signed: true, answer: (params) => this.describe(this.renew(params)) },
    cancelAccount: {
      signed: true,
      answer: (params) => {
        this.accounts.cancel(params)
        return {}
      },
    },
    refreshLoginInfo: {
      signed: true,
      answer: (params) => {
        const session = this.sessionOf(params)
        const isBound = this.listOf(session.userId).some(({ loginType }) => loginType === 'wechat')
        return isBound ? this.describe(session) : { needLogin: true }
      },
    },
  }

  /** Finds the account or makes one. */
  signIn(credentials: Credentials): Session {
    const known = this.find(credentials)
    const userId = known?.userId ?? this.accounts.create()
    // A wrong password is refused here, before a token exists.
    this.admit(userId, credentials, known)
    if (!known) this.onNewcomer(userId, credentials.subject)
    return { userId, accessToken: this.accounts.issueToken(userId) }
  }

  private updateLoginInfo(params: Params): Session {
    // A token that is present but unknown is refused here, and does not fall through to a sign-in.
    const session = params.accessToken === undefined ? undefined : this.sessionOf(params)
    const loginType = readChoice(params, 'loginType', LOGIN_TYPES)
    const loginInfo = parseObject(params.loginInfo, 'loginInfo', MAX_LOGIN_INFO_LENGTH)
    if (typeof loginInfo.isLogin !== 'boolean') refuse(400, 'invalid isLogin')

    if (!session) {
      return loginInfo.isLogin ? this.signIn(readCredentials(loginType, loginInfo)) : refuse(400, 'missing accessToken')
    }
    if (loginInfo.isLogin) this.bind(session.userId, readCredentials(loginType, loginInfo))
    else this.unbind(session.userId, loginType)
    return session
  }

  private bind(userId: number, credentials: Credentials): void {
    const known = this.find(credentials)
    // A sign-in bound to this same account passes, so a bind can be repeated.
    if (known && known.userId !== userId) refuse(409, BOUND_ELSEWHERE)
    if (!known && this.listOf(userId).some(({ loginType }) => loginType === credentials.loginType)) {
      refuse(409, 'another sign-in of this kind is bound already')
    }
    this.admit(userId, credentials, known)
  }

  private unbind(userId: number, loginType: LoginType): void {
    // `every` is also true of an empty list. Unbinding a kind that is not bound, while another is,
    // deletes nothing and succeeds.
    if (this.listOf(userId).every((signIn) => signIn.loginType === loginType)) {
      refuse(409, 'the last sign-in cannot be unbound')
    }
    this.database.run('delete from sign_ins where userId = ? and loginType = ?', userId, loginType)
  }

  private renew(params: Params): Session {
    const oldId = this.accounts.authenticateForEnd(params)
    const userId = this.accounts.create()
    // The sign-ins move first, or deleting the old account would delete them by cascade.
    this.database.run('update sign_ins set userId = ? where userId = ?', userId, oldId)
    this.accounts.delete(oldId)
    const accessToken = this.accounts.issueToken(userId)
    // The note refers to the new token's row, so the token must be issued before.
    this.accounts.noteRenewal(params, accessToken)
    return { userId, accessToken }
  }

  /** The first sign-in by e-mail sets the password. */
  private admit(userId: number, { loginType, subject, userInfo, password }: Credentials, known?: SignIn): void {
    if (known?.passwordHash) this.checkPassword(subject, password ?? '', known.passwordHash)
    // Apple tells her name and address at the first sign-in only.
    const told = Object.entries(userInfo).filter(([, value]) => value !== null && value !== '')
    // Later values win, but empty ones were dropped above: a stored `{"email":"a"}` and a new
    // `{"email":"","user":"b"}` give `{"email":"a","user":"b"}`. A stored password hash is kept.
    this.database.run(
      'insert or replace into sign_ins values (?, ?, ?, ?, ?, ?)',
      loginType,
      subject,
      userId,
      JSON.stringify({ ...JSON.parse(known?.userInfo ?? '{}'), ...Object.fromEntries(told) }),
      known?.passwordHash ?? (password === undefined ? null : hashPassword(password)),
      this.clock.now(),
    )
  }

  private checkPassword(subject: string, password: string, hash: string): void {
    const guessed = `the password of ${subject}`
    // The limit comes before the comparison, so during the pause even the right password is
    // refused.
    this.guesses.refuseTooMany(guessed, 'passwords')
    if (isPassword(password, hash)) return
    // The refusal rolls the transaction back, and would undo a count written inside it.
    this.database.afterRollback(() => this.guesses.countWrong(guessed))
    refuse(401, 'wrong password')
  }

  private describe({ userId, accessToken }: Session) {
    const loginTypeInfo = this.listOf(userId).map((signIn) => ({
      loginType: signIn.loginType,
      isLogin: true,
      loginTime: signIn.loginTime,
      logoutTime: 0,
      userInfo: JSON.stringify(this.profileOf(signIn)),
      authInfo: '{}',
    }))
    return {
      userLoginInfo: { loginStatus: { isLogin: true, userId, accessToken, veltoId: `v${userId}` }, loginTypeInfo },
    }
  }

  private profileOf({ loginType, subject, userInfo }: SignIn): JsonObject {
    const told: JsonObject = JSON.parse(userInfo)
    if (loginType !== 'wechat') return told
    // A profile set in `chatProfiles` wins over what was stored, and is looked up at each answer.
    return { ...told, unionid: `union-${subject}`, ...(this.chatProfiles.get(subject) ?? { nickname: subject }) }
  }

  private sessionOf(params: Params): Session {
    // `authenticate` has refused a missing token, so the `!` holds.
    return { userId: this.accounts.authenticate(params), accessToken: params.accessToken! }
  }

  private find({ loginType, subject }: Credentials): SignIn | undefined {
    return this.database.get('select * from sign_ins where loginType = ? and subject = ?', loginType, subject)
  }

  private listOf(userId: number): SignIn[] {
    return this.database.all('select * from sign_ins where userId = ? order by loginType', userId)
  }
}
