import { API_PATH, signatureOf } from '../api.ts'
import { type Backend, createBackend } from '../backend.ts'

export const TEST_SIGN_KEY = '0'.repeat(32)
export const TEST_BASE_URL = `http://127.0.0.1${API_PATH}`

/** The real server in this process and in memory. It uses no socket and no timer, and reads a faked clock too. */
export function createTestServer(file?: string): Backend {
  return createBackend({ signKey: TEST_SIGN_KEY, file })
}

const ID_FIELDS = { apple: 'user', google: 'id', wechat: 'openId' }

export type TestSession = ReturnType<typeof openSession>

/** Signs in as the phone's stand-in for that provider would under that name, and makes the account if need be. */
export function openSession(server: Backend, name = 'ada', loginType: keyof typeof ID_FIELDS = 'wechat') {
  const userInfo = { [ID_FIELDS[loginType]]: name }
  const session = server.signIns.signIn({ loginType, subject: name, userInfo })
  const signInCount = server.database.all('select 1 from tokens where userId = ?', session.userId).length
  return { ...session, name, loginType, userInfo, signInCount }
}

/** A signed request made by hand. Answers the envelope's data, or fails with its `msg`. */
export async function call<Data = unknown>(server: Backend, endpoint: string, given: object = {}): Promise<Data> {
  const params = Object.fromEntries(
    Object.entries(given)
      .filter(([, value]) => value !== undefined)
      .map(([name, value]) => [name, typeof value === 'string' ? value : JSON.stringify(value)]),
  )
  const body = new URLSearchParams({ ...params, sign: signatureOf(params, server.signKey) })
  const response = await server.answer(new Request(TEST_BASE_URL + endpoint, { method: 'POST', body }))
  const envelope: { code: number; msg: string; data: Data } = await response.json()
  if (envelope.code !== 0) throw new Error(envelope.msg)
  return envelope.data
}
