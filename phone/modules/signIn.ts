/*
 * Signs in with Apple on iOS, with the same credential each time; the other modules are null.
 */
import { expoModule, type Fake } from '../native/Fake'

const credential = { user: 'ada', identityToken: 'identity', authorizationCode: 'code' }

export default (({ os }) => ({
  ExpoAppleAuthentication: os === 'ios' ? expoModule({ requestAsync: async () => credential }) : null,
  WeChat: null,
  GoogleSignIn: null,
})) satisfies Fake
