import { toPhoneLocale } from './phoneLocale'
import type { Device } from './types'

// The page's address chooses the phone: ?os=ios&channel=google&locale=zh_CN&brand=vivo&version=5.5.0&build=550
const chosen = new URLSearchParams(globalThis.location?.search)
const os = chosen.get('os') === 'ios' ? 'ios' : 'android'

export const device: Device = {
  os,
  systemName: os === 'ios' ? 'iOS' : 'Android',
  systemVersion: os === 'ios' ? '26.0' : '16',
  brand: chosen.get('brand') ?? 'Generic',
  model: 'Browser',
  distChannel: chosen.get('channel') ?? process.env.EXPO_PUBLIC_DIST_CHANNEL,
  versionName: chosen.get('version') ?? '',
  buildNumber: chosen.get('build') ?? '',
  getInstaller: async () => chosen.get('installer') ?? '',
  getLocale: () => chosen.get('locale') ?? toPhoneLocale(globalThis.navigator?.language ?? ''),
}
