import type { AppConfig } from '@/framework/config'
import { t } from '@/framework/i18n/FrameworkI18n'
import { log } from '@/framework/util/log'
import { DistChannel, Utils } from '@/framework/util/Utils'
import type { Device } from '@/platform/device/types'
import type { WechatKit } from '@/platform/sign-in/types'

import { CommonLogin, type Credentials } from './CommonLogin'

/** A request made while the application is still coming back to the front may be cut off. */
const RETURN_MS = 300

export class WechatLogin extends CommonLogin {
  private isWXAppInstalled = false
  /** The kit can deliver one answer twice, and the server accepts a code once. */
  private readonly authCodes = new Set<string>()

  constructor(
    private readonly kit: WechatKit,
    private readonly device: Device,
  ) {
    super()
  }

  override async init({ wechatAppId, universalLink }: AppConfig): Promise<void> {
    log.guard('registering with WeChat', () => this.kit.registerApp(wechatAppId, universalLink))
    this.isWXAppInstalled = await this.kit.isWXAppInstalled()
  }

  override checkSupport(): boolean {
    return (this.device.os === 'android' && this.device.distChannel !== DistChannel.Google) || this.isWXAppInstalled
  }

  override async login(): Promise<Credentials> {
    // She may have installed it since the start, having been told that it is missing.
    this.isWXAppInstalled = await this.kit.isWXAppInstalled()
    if (!this.isWXAppInstalled) throw new Error(t('common.noWechat'))

    const answer = await this.kit.sendAuthRequest('snsapi_userinfo', String(Date.now()))
    const { errCode, errStr, code, openId, country, lang } = answer
    if (errCode !== 0) throw new Error(errStr || `errCode ${errCode}`)
    if (code && this.authCodes.has(code)) throw new Error('duplicated code')
    if (code) this.authCodes.add(code)

    await Utils.sleep(RETURN_MS)
    return { userInfo: { openId, country, lang }, authInfo: { code } }
  }
}
